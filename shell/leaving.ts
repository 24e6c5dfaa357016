/** Whether somebody wants the whole program to end. On macOS it goes on when only its window is closed. */
export const leaving = { isWanted: false }
