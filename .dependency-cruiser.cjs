/** Who may import whom, at once or with `await import(…)`. Types bind nobody. */
const rule = (name, from, to, comment) => ({ name, severity: 'error', comment, from, to });
/**
 * Spread into a rule's `to`, it lets `import type` pass, since such an import is gone at run time.
 * The rules for the rooms and for core and ui use it; those for device and records don't, so there
 * even a type from elsewhere is an error. It needs `tsPreCompilationDeps`, which lets the cruiser
 * see the types' imports at all.
 */
const code = { dependencyTypesNot: ['type-only'] };

/** The subjects' rooms from the bottom up: each may use those before it. Put a new one where it fits, or change the order. */
const rooms = [
  'live',
  'doctors',
  'appointments',
  'agenda',
  'follow',
  'account',
  'notifications',
  'chat',
  'booking',
  'magazine',
  'medicines',
  'questions',
  'games',
  'profile',
  'search',
  'wallet',
  'teleconsultation',
  'consultation',
  'patient',
  'home',
  'phone-line',
  'practice',
  'ways',
  'shell',
];
/**
 * Drops the last room and adds `ui`, which gives `^src/app/(live|doctors|…|ways|ui)/`. So `shell`
 * alone among the rooms may import plug-ins and Angular's HTTP client directly, and it must stay
 * last: a room put after it would get that freedom in its place.
 */
const subjects = `^src/app/(${rooms.slice(0, -1).join('|')}|ui)/`;

// Each room gets a rule against those after it in `rooms`: for `ways` the path is
// `^src/app/(shell)/`, and for `shell` the empty `^src/app/()/`, which matches no real file. A
// circle counts only if each of its steps is a static import of code, so one `await import(…)` in
// it is enough to let it pass.
module.exports = {
  forbidden: [
    rule(
      'no-circular',
      {},
      { circular: true, viaOnly: { dependencyTypesNot: ['dynamic-import', 'type-only'] } },
      'Circular imports break start-up order.',
    ),
    ...rooms.map((room, place) =>
      rule(
        `${room}-needs-a-room-above`,
        { path: `^src/app/${room}/` },
        { path: `^src/app/(${rooms.slice(place + 1).join('|')})/`, ...code },
        'No two rooms need each other. What both need moves down; a screen of a room above is opened by its address or through `Panels`.',
      ),
    ),
    rule(
      'opened-after-all',
      { path: '^src/main\\.ts$' },
      { path: '/unopened/', reachable: true },
      'Something opens it now: it moves up, out of `unopened`.',
    ),
    rule(
      'opened-by-nothing',
      { path: '^src/main\\.ts$' },
      { path: '^src/app/', pathNot: ['/unopened/', '\\.test\\.ts$', 'simulation\\.phone'], reachable: false },
      'Nothing leads there: it belongs in the `unopened` folder of its room, or goes.',
    ),
    rule(
      'device-stands-alone',
      { path: '^src/app/device/' },
      { path: '^src/app/(?!device/|records/)' },
      'The device layer knows plug-ins and records only.',
    ),
    rule(
      'records-stand-alone',
      { path: '^src/app/records/' },
      { path: '^(src/app/(?!records/)|node_modules)' },
      'Records are plain types.',
    ),
    rule(
      'ground-knows-no-subject',
      { path: '^src/app/(core|ui)/' },
      { path: '^src/app/(?!core/|ui/|device/|records/)', ...code },
      'What every screen stands on knows none of them.',
    ),
    rule(
      'subjects-reach-phone',
      { path: subjects },
      { path: 'node_modules/(@capacitor|@capacitor-firebase|@capgo|@capawesome|capacitor-)' },
      'Screens reach the phone through src/app/device.',
    ),
    rule(
      'subjects-use-http',
      { path: subjects, pathNot: '\\.test\\.ts$' },
      { path: 'node_modules/@angular/common/.*http' },
      'Screens talk to servers through Requests.',
    ),
    rule(
      'outside-stands-alone',
      { path: '^(sandbox|e2e)/' },
      { path: '^src/' },
      'The sandbox and the browser tests never share code with the app: a mistake on one side must show on the other.',
    ),
    rule(
      'app-imports-outside',
      { path: '^src/', pathNot: '^src/test-setup\\.ts$' },
      { path: '^(sandbox|e2e|scripts)/' },
      'The app never imports the sandbox. Only the clock of their tests is the same.',
    ),
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    tsPreCompilationDeps: 'specify',
    tsConfig: { fileName: 'tsconfig.json' },
    enhancedResolveOptions: {
      exportsFields: ['exports'],
      conditionNames: ['import', 'require', 'node', 'default', 'types'],
      extensions: ['.ts', '.js', '.json'],
    },
  },
};
