/*
 * Sets the lint rules by kind of file: general ones for TypeScript, further ones for the app's
 * sources in `src`, a set for Angular templates, and exemptions for scripts and tests. Entries
 * apply from top to bottom and a later match overrides an earlier one, so the exemptions must stay
 * at the end. Templates written inside a component are handed on by the processor as HTML, and so
 * meet the template rules too.
 */
import eslint from '@eslint/js';
import angular from 'angular-eslint';
import imports from 'eslint-plugin-simple-import-sort';
import tseslint from 'typescript-eslint';

/**
 * Finds CSS that names a side of the screen. The slashes are part of the string, since the
 * selectors below take it unquoted as a regular expression, and the backslashes are doubled for
 * the same reason. `margin-left`, `scroll-margin-left`, `left: 0` and `float: right` match;
 * `margin-inline-start` and `text-align: start` don't.
 */
const physicalSide =
  '/(?:^|[\\s;{-])(?:margin|padding|border|inset)-(?:left|right)\\b|(?:^|[\\s;{])(?:left|right)\\s*:|(?:text-align|float|clear)\\s*:\\s*(?:left|right)/';

/** A call of `Requests`. */
const asked = (name) => `CallExpression[callee.object.property.name="requests"][callee.property.name="${name}"]`;

/**
 * The selectors for `requests` look at the form of a call. A bare `await this.requests.read(x)` is
 * reported, but `const a = await this.requests.read(x)` is not, as its answer is kept. `void
 * this.requests.write(a, b)` is reported until a third argument is given, whatever that holds.
 * Another entry that sets `no-restricted-syntax` for the same files replaces this list instead of
 * adding to it, so a new selector belongs in this one.
 */
export default tseslint.config(
  { ignores: ['www/', 'www-phone/', 'dist/', '.angular/', '.cache/', 'android/', 'node_modules/'] },
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, ...tseslint.configs.strict],
    plugins: { imports },
    languageOptions: { parserOptions: { projectService: true, tsconfigRootDir: import.meta.dirname } },
    rules: {
      // Packages first, then our own rooms, each in one piece.
      'imports/imports': ['error', { groups: [['^\\u0000', '^node:', '^@?\\w', '^', '^\\.']] }],
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-floating-promises': 'error',
      '@typescript-eslint/no-misused-promises': ['error', { checksVoidReturn: { arguments: false, attributes: false } }],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@typescript-eslint/no-non-null-assertion': 'error',
      '@typescript-eslint/no-invalid-void-type': 'off',
      '@typescript-eslint/no-extraneous-class': 'off',
      'no-console': ['error', { allow: ['warn', 'error'] }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message:
                "Import each piece from its own entry, '@ionic/angular/ion-button': the index ties every component of the app into the first bundle.",
            },
            { name: '@ionic/angular/ion-icon', message: 'Import it from ui/ion-icon, which says why.' },
          ],
        },
      ],
      '@angular-eslint/directive-selector': 'off',
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/no-input-rename': 'off',
      '@angular-eslint/no-output-native': 'off',
      'no-restricted-syntax': [
        'error',
        {
          selector: `Property[key.name="styles"] :matches(TemplateElement[value.raw=${physicalSide}], Literal[value=${physicalSide}])`,
          message:
            'Styles must mirror by themselves in Arabic: use inline-start / inline-end (margin-inline-start, inset-inline-end, text-align: start …).',
        },
        {
          selector: `:matches(ExpressionStatement, ExpressionStatement > AwaitExpression, UnaryExpression[operator="void"]) > ${asked('read')}`,
          message: 'Nobody looks at this answer. What is to be done goes by write, which knows whether it was.',
        },
        {
          selector: `UnaryExpression[operator="void"] > ${asked('write')}[arguments.length<3]`,
          message: 'Nobody hears whether this was done: wait for it, or say { quiet: true } if nobody has asked for it.',
        },
      ],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [...angular.configs.templateRecommended, ...angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/click-events-have-key-events': 'off',
      '@angular-eslint/template/interactive-supports-focus': 'off',
      // These are components, and bring their own.
      '@angular-eslint/template/elements-content': ['error', { allowList: ['appEventBlock', 'appEventCard'] }],
    },
  },
  { files: ['sandbox/**/*.ts', 'scripts/**/*.ts', 'e2e/**/*.ts'], rules: { 'no-console': 'off' } },
  {
    files: ['**/*.test.ts', 'src/testing/**/*.ts', 'e2e/**/*.ts'],
    rules: { '@typescript-eslint/no-non-null-assertion': 'off', '@typescript-eslint/no-restricted-imports': 'off' },
  },
);
