/*
 * Pins which names count as videos and when a package is outdated.
 */
import { expect, it } from 'vitest'
import { isOutdated, videosIn } from './package'

it.each([
  [undefined, undefined],
  [[], undefined],
  [['version.txt'], undefined],
  [
    ['包间介绍.mp4', 'version.txt', '散座介绍.mp4'],
    ['包间介绍.mp4', '散座介绍.mp4']
  ]
])('%j holds the videos %j', (answer, videos) => expect(videosIn(answer)).toEqual(videos))

// Without dots 1.9 is 19 and 1.10 is 110; a missing version becomes NaN, which is never less.
it.each([
  [{ local: '1.9', cloud: '1.10' }, true],
  [{ local: '2.0.1', cloud: '2.0.1' }, false],
  [{ local: '1.0' }, false],
  [undefined, false]
])('%j is outdated: %s', (versions, outdated) => expect(isOutdated(versions)).toBe(outdated))
