/**
 * The settings of a build, read by the shell and the page. Each has a value that works with the demo shop;
 * an environment variable of the same name in capitals (QL_STATIC_SERVER for staticServer) sets it at build time.
 */
const defaults = {
  /**
   * Base address of the REST server and its hub; ends in "/". Empty: the server that the page itself comes from. One in
   * the shop's own network is named by its number, or by a name that no other network knows: "desk", "desk.local".
   */
  staticServer: '',
  /** The server that the page inside the installed program asks when `staticServer` is empty. */
  demoServer: 'http://localhost:5173/',
  /** Where the page sends pictures to be stored, and the address that they are shown under. Empty: the demo shop's. */
  pictureUpload: '',
  pictureAddress: '',
  /** The cashier page that the shell loads when it carries no page of its own. */
  remoteCashier: 'https://pos.qilan.example/cashier/',
  /** Where guests order from their own telephones; the codes on the tables lead there. */
  orderingPage: 'https://order.qilan.example',
  /** The approval password that the server gives a new shop, told where it is changed; empty: not told. */
  approvalPassword: '807915',
  /** Where versions and installers lie; the last part of the path is fixed. */
  feedRoot: 'https://download.qilan.example/qlapp2026',
  /** The id of the team that must have signed an update on macOS. */
  publisherMac: 'QILAN00000',
  /** The cashier's window and the pages that show a telephone number for help. */
  serviceTelephone: '400-800-5273',
  /** Who repairs what the shop has reported. */
  repairTelephone: '400-800-5274',
  /** The service desk on WeChat: its id, and the text of the code that adds it. */
  serviceWechat: 'qilan-service',
  serviceWechatCode: 'https://service.qilan.example/wechat',
  registrationLine: '沪ICP备2026000000号-1',
  appStorePage: 'https://apps.apple.com/cn/app/id6400000000',
  /** The product's web site, with its scheme. Exported reports name it. */
  brandSiteAddress: 'https://www.qilan.example',
  productName: '栖岚收银',
  seal: '岚',
  companyName: '栖岚科技',
  productVersion: 'L5.0.3',
  /** Named in the agreement and the privacy policy. */
  operatorName: '栖岚科技有限公司',
  operatorRegisteredAddress: '上海市徐汇区漕溪北路 88 号',
  operatorOfficeAddress: '上海市徐汇区漕溪北路 88 号 12 层',
  operatorContact: 'qilan-service'
}

export type Settings = typeof defaults

/** The settings as the environment of a build gives them. */
export function settingsFrom(environment: Record<string, string | undefined>): Settings {
  const settings = { ...defaults }
  for (const key of Object.keys(defaults) as (keyof Settings)[]) {
    const given = environment[`QL_${key.replace(/[A-Z]/g, '_$&').toUpperCase()}`]
    if (given !== undefined) settings[key] = given
  }
  return settings
}

/** Server and picture store, which may stand in any network; the store is also asked over http. */
export function pictureSources({ staticServer, demoServer, pictureAddress }: Settings) {
  const server = staticServer || demoServer
  const store = pictureAddress || server
  return [server, store, store.replace(/^https:/, 'http:')].map(address => new URL(address).origin)
}

declare const __SETTINGS__: Settings | undefined

/** Put in by the bundler; a test or a tool that runs the sources gets the defaults. */
export const settings: Settings = typeof __SETTINGS__ === 'undefined' ? defaults : __SETTINGS__
