; A silent install is an update: the application comes back by itself.
!macro customInstall
  ${if} ${Silent}
    ${StdUtils.ExecShellAsUser} $0 "$launchLink" "open" ""
  ${endIf}
!macroend
