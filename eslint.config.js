/*
 * Lints the TypeScript, Vue and JavaScript sources and adds a rule of its own that keeps imports
 * between folders running one way. The rule reduces the importing file and the imported path to
 * the folder each belongs to, then compares the two against an ordered list. Later blocks override
 * earlier ones, so the house settings have to follow the presets whose rules they switch off.
 */
import { dirname, relative, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import ts from 'typescript-eslint'
import vue from 'eslint-plugin-vue'

const root = dirname(fileURLToPath(import.meta.url))

/** Imports run one way: contract <- web/core <- web/shared <- an area. An area never imports another area. */
const inner = ['contract', 'web/core', 'web/shared']
/**
 * web/core/a.ts gives "web/core", contract/base.ts gives "contract" and web/main.ts gives "web"; a
 * file directly in the root, such as settings.ts, gives undefined and is not checked.
 */
const partOf = file => relative(root, file).match(/^(web\/[^/]+(?=\/)|[^/]+(?=\/))/)?.[0]
const oneWay = {
  create(context) {
    const from = partOf(context.filename)
    const check = ({ source }) => {
      // Packages, and exports without a source, pass: only relative paths are resolved.
      if (!source?.value?.startsWith?.('.')) return
      const to = partOf(resolve(dirname(context.filename), source.value))
      if (!from || !to || from === to || from === 'tests' || from === 'tools' || from === 'web') return
      // A layer may import those before it in the list: web/shared gets contract and web/core, an
      // area gets all three. Folders outside web, such as shell, get contract alone.
      const may = from.startsWith('web/')
        ? inner.slice(0, inner.includes(from) ? inner.indexOf(from) : 3)
        : ['contract']
      if (!may.includes(to)) context.report({ node: source, message: `${from} may not import ${to}` })
    }
    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: check,
      TSImportType: check
    }
  }
}

export default ts.config(
  { ignores: ['dist', 'node_modules', 'web/public'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  {
    files: ['**/*.{ts,vue,js}'],
    plugins: { house: { rules: { 'one-way': oneWay } } },
    languageOptions: { parserOptions: { parser: ts.parser } },
    rules: {
      'house/one-way': 'error',
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'vue/no-v-html': 'error',
      // Prettier lays out the templates
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/attributes-order': 'off',
      // names on the wire carry the server's own letter case
      'vue/attribute-hyphenation': 'off',
      'vue/v-on-event-hyphenation': 'off',
      'vue/prop-name-casing': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off'
    }
  },
  {
    // the demo shop: answers read the books and call them, never the other way round
    files: ['stand-ins/server/books/**'],
    rules: { 'no-restricted-imports': ['error', { patterns: ['**/answers', '**/answers/*'] }] }
  }
)
