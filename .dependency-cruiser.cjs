/** Who may import whom. A dynamic import (`await import(…)`) loads a piece when it is needed and binds nobody. */
const rule = (name, from, to, comment) => ({ name, severity: 'error', comment, from, to });
const lazy = { dependencyTypesNot: ['dynamic-import', 'type-only'] };

module.exports = {
  forbidden: [
    rule('no-circular', {}, { circular: true, viaOnly: lazy }, 'Circular imports break start-up order.'),
    rule('page-imports-page', { path: '^src/app/pages/([^/]+)/' }, { path: '^src/app/pages/', pathNot: '^src/app/pages/$1/', ...lazy }, 'A page never imports another page: navigate to it.'),
    rule('component-imports-page', { path: '^src/app/components/' }, { path: '^src/app/pages/', ...lazy }, 'A component never imports a page.'),
    rule('service-imports-screen', { path: '^src/app/services/' }, { path: '^src/app/(pages|components)/', ...lazy }, 'A service opens screens by a dynamic import only.'),
    rule('device-stands-alone', { path: '^src/app/device/' }, { path: '^src/app/(?!device/|records/)' }, 'The device layer knows plug-ins and records only.'),
    rule('records-stand-alone', { path: '^src/app/records/' }, { path: '^(src/app/(?!records/)|node_modules)' }, 'Records are plain types.'),
    rule('screens-reach-phone', { path: '^src/app/(pages|components|directives)/' }, { path: 'node_modules/(@capacitor|@capacitor-firebase|@capgo|@capawesome|capacitor-)' }, 'Screens reach the phone through src/app/device.'),
    rule('screens-use-http', { path: '^src/app/(pages|components|directives)/', pathNot: '\\.test\\.ts$' }, { path: 'node_modules/@angular/common/.*http' }, 'Screens talk to servers through EndpointService.'),
    rule('outside-stands-alone', { path: '^(sandbox|e2e)/' }, { path: '^src/' }, 'The sandbox and the browser tests never share code with the app: a mistake on one side must show on the other.'),
    rule('app-imports-outside', { path: '^src/' }, { path: '^(sandbox|e2e|scripts)/' }, 'The app never imports the sandbox.'),
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    tsPreCompilationDeps: 'specify',
    tsConfig: { fileName: 'tsconfig.json' },
    enhancedResolveOptions: { exportsFields: ['exports'], conditionNames: ['import', 'require', 'node', 'default', 'types'], extensions: ['.ts', '.js', '.json'] },
  },
};
