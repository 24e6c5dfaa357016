/** What has happened since the page's start, for whoever wants to know whether it happened meanwhile. */
export const progress = {
  /** Requests that were sent. */
  sent: 0,
  /** Errors that somebody was told. */
  errors: 0
}
