/**
 * Lint rules that keep the styles mirrorable: physical sides are refused both as properties, such
 * as `margin-left`, and as values, such as `float: left`, with this one message. A `z-index` that
 * begins with a digit gets its own message; `var(...)` and `-1` do not match that pattern.
 */
const message = 'Use the inline-start / inline-end form, so that Arabic is the same screen mirrored.';

/** @type {import('stylelint').Config} */
export default {
  rules: {
    'property-disallowed-list': [
      [
        'left',
        'right',
        '/^(margin|padding|border|scroll-margin|scroll-padding)-(left|right)/',
        '/^border-(top|bottom)-(left|right)-radius$/',
      ],
      { message },
    ],
    'declaration-property-value-disallowed-list': [
      { '/^(text-align|float|clear)$/': ['left', 'right'], 'z-index': ['/^\\d/'] },
      { message: (property) => (property === 'z-index' ? 'Name the layer: the table stands in theme/variables.css.' : message) },
    ],
    'block-no-empty': true,
    'color-no-invalid-hex': true,
    'declaration-block-no-duplicate-properties': [true, { ignore: ['consecutive-duplicates-with-different-values'] }],
    'no-duplicate-selectors': true,
    'property-no-unknown': true,
  },
};
