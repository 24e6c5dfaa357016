import { ref } from 'vue'

/** What has happened since the page's start, for whoever wants to know whether it happened meanwhile. */
export const progress = {
  /** Requests that were sent. */
  sent: 0,
  /** Errors that somebody was told. */
  errors: 0
}

/** Saves without an answer that turned out to be done when nobody waited for them any more: lists show them now. */
export const lateSaves = ref(0)

/** How often the server has refused because somebody lacks a right. */
export const rightsRefused = ref(0)
