import type { VideoTreeNode } from '../../../contract/bridge'

/** What a video is called, and asked for by: its title without the ending. */
export const captionOf = ({ title }: VideoTreeNode) => title.slice(0, -3)

/** The videos of a folder. What holds nothing is none. */
export const videosIn = ({ children }: VideoTreeNode) =>
  children?.length ? children.filter(({ fileDataType }) => fileDataType === 'img') : undefined
