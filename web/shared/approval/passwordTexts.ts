/** How the shop's approval password is asked for. */
export const passwordTexts = {
  label: '授权密码：',
  placeholder: '请输入授权密码',
  note: '（如未设置，请到“设置”->“其它设置”->“授权密码”进行设置）'
}
