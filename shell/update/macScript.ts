import { shortest } from './version'

/**
 * Takes the disk image and the id of the running application. The bundle in it must be signed by this team and have
 * this version, or an old image would do; `target` is the installed one.
 */
export const macUpdateScript = (team: string, version: string, target = '/Applications/qilan.app') => `#!/bin/bash
image="$1"
installed='${target}'
fresh="$installed.new"
old="$installed.old"

while kill -0 "$2" 2>/dev/null; do sleep 0.3; done

mount=$(mktemp -d /tmp/qilan-upd.XXXXXX)
if hdiutil attach "$image" -mountpoint "$mount" -nobrowse -readonly -quiet; then
  bundle=$(find "$mount" -maxdepth 2 -name '*.app' | head -n 1)
  rm -rf "$fresh" "$old"
  # what is checked is the copy, so a copy that broke off fails too; the installed bundle moves only for a whole one
  if [ -n "$bundle" ] && ditto "$bundle" "$fresh" &&
    codesign --verify --deep --strict -R='anchor apple generic and certificate leaf[subject.OU] = "${team}"' "$fresh" &&
    version=$(plutil -extract CFBundleShortVersionString raw -o - "$fresh/Contents/Info.plist") &&
    [ "$(sed -E 's/(\\.0+)+$//' <<< "$version")" = '${shortest(version)}' ]; then
    if [ ! -e "$installed" ] || mv "$installed" "$old"; then
      mv "$fresh" "$installed" || mv "$old" "$installed"
    fi
    xattr -cr "$installed"
  fi
  rm -rf "$fresh"
  [ -e "$installed" ] && rm -rf "$old"
  hdiutil detach "$mount" -quiet
fi
rmdir "$mount"
open "$installed"
`
