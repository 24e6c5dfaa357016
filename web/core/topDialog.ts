/** The dialog that lies over everything else. It may have lost the cursor. */
export const topDialog = () =>
  [...document.querySelectorAll<HTMLElement>('[aria-modal=true]')].findLast(dialog => dialog.checkVisibility())
