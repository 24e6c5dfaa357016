import type { Channels } from '../../../contract/bridge'
import { ipcInvoke } from '../../core/bridge'
import { covered } from '../../core/covered'
import { say } from '../../core/say'

type Answer = Channels['getVideo']['answer']

export const getVideo = (name: string): Promise<Answer> => ipcInvoke('getVideo', name).catch(() => undefined)

/** The video in what the shell answered, or nothing: then it says why. */
export function videoIn(answer: Answer) {
  if (answer === 'error') return void say.error('视频不存在！请重新下载视频插件包！')
  if (!answer?.video) return void say.error('暂无视频，请联系售后告诉我们您遇到的问题。')
  return answer
}

/** Fetches the package of help videos onto this computer; whether it has come. */
export async function downloadVideos() {
  say.info('视频包转入后台进程中下载')
  const answer = await covered(() => ipcInvoke('downVideo'), '下载中...').catch(() => undefined)
  const hasCome = (answer as { code?: unknown } | undefined)?.code === 1
  if (hasCome) say.success('视频包下载完成！')
  else say.error('视频包下载失败！')
  return hasCome
}
