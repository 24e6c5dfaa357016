/** Pictures that come with the page, for goods without one of their own. */
const defaultGoodsPictures = import.meta.glob<string>('./images/*.jpg', {
  eager: true,
  query: '?url',
  import: 'default'
})

/** How many there are. */
export const builtInPictures = 24

/** The page's own file of a built-in picture; an empty text for any other number. */
export const teaIcon = (number: number) => defaultGoodsPictures[`./images/${number}.jpg`] ?? ''
