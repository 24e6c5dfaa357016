import type { FormItemRule } from 'element-plus'

/** For the name of something that is new: it has to be there, and short. */
export const nameRules = (missing: string): FormItemRule[] => [
  { required: true, whitespace: true, message: missing, trigger: 'blur' },
  { max: 20, transform: (name: string) => name.trim(), message: '长度在 1 到 20 个字符', trigger: 'blur' }
]
