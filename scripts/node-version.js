// The other scripts are TypeScript, which an older Node can't even begin to read: this one tells it so.
const { node } = process.versions;
if (Number.parseInt(node, 10) < 24) {
  console.error(`Vantu needs Node 24.15 or a later one, and this is ${node}: https://nodejs.org has it.`);
  process.exit(1);
}
