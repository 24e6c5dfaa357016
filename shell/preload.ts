/*
 * Gives the page a bridge whose one method passes a channel and payload to the main process.
 */
import { contextBridge, ipcRenderer } from 'electron'
import { bridgeName, type Bridge } from '../contract/bridge'

const bridge: Bridge = { invoke: (channel, payload) => ipcRenderer.invoke(channel, payload) }

contextBridge.exposeInMainWorld(bridgeName, bridge)
