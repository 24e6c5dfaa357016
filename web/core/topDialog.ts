/** The dialog that lies over everything else. It may have lost the cursor. One that leaves the page usable is none. */
export const topDialog = () =>
  [...document.querySelectorAll<HTMLElement>('[aria-modal=true]:not(.is-penetrable > *)')].findLast(dialog =>
    dialog.checkVisibility()
  )

/** What fades away, or stands in something that does, is over: nobody means it any more. */
export const isLeaving = (part: Element) => part.closest('[class*=-leave-active]') !== null
