import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** The folders of src in the order of ARCHITECTURE.md's table: each may import only those before it. */
const layers = ['shell', 'api', 'locale', 'plain', 'common', 'composables', 'print', 'components', 'flows', 'pages\\w*']
const layerRules = layers.slice(0, -1).map((layer, index) => ({
  files: [`src/${layer}/**`],
  ignores: ['**/*.test.ts'],
  rules: {
    'no-restricted-imports': ['error', {
      patterns: [{
        regex: `^(@|(\\.\\./)*\\.\\.)/(${layers.slice(index + 1).join('|')})(/|$)`,
        message: `src/${layer} knows only the layers above it in ARCHITECTURE.md's table.`,
      }],
    }],
  },
}))

export default ts.config(
  { ignores: ['dist', 'public', 'node_modules', '.cache'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      'max-len': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_' }],
      '@typescript-eslint/no-explicit-any': 'error',
      // Pages are called as their route, "list.vue" or "index.vue".
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      // A few properties begin with a capital, and hundreds of pages call them so.
      'vue/prop-name-casing': 'off',
      'vue/attribute-hyphenation': 'off',
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/html-closing-bracket-newline': ['warn', { singleline: 'never', multiline: 'always' }],
      'vue/no-v-html': 'error',
      'no-undef': 'off',
    },
  },
  ...layerRules,
)
