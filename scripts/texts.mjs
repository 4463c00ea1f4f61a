// Gathers what people read, for translators: `npm run texts` writes dist/texts.json, each text with the files that show
// it. It fails where a text bypasses `t`, is put together from pieces that no other language could put in its order, or
// lacks a translation. `npm run texts -- --fill` makes the places for new ones in the tables.
import { globSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { parseSync } from "vite";
import { fillTables, findTranslationFaults } from "./translations.mjs";

const SOURCES = "app/**/*.{ts,tsx}";
/** Files whose texts need no translation: tests, generated code, and tools that only the maker's own people see. */
const LEFT_OUT =
  /\.test\.tsx?$|\.node\.tsx?$|\/(?:__generated__|developer|gallery|rendering\/sheet|atPrintTime\/debug|printers\/components\/tools)\//;

/** Attributes and fields whose texts are shown or read aloud. */
const SHOWN = new Set([
  "accessibilityHint",
  "accessibilityLabel",
  "alt",
  "aria-label",
  "caption",
  "details",
  "header",
  "helperText",
  "label",
  "placeholder",
  "subtitle",
  "title",
]);
/** Shown as well, but only where they are attributes of components: fields with these names also hold other data. */
const SHOWN_BY_COMPONENTS = new Set(["buttonText", "description", "text"]);
/** Names of the maker, signs and example values are the same everywhere. */
const isWording = (text) =>
  /\p{L}{2,}/u.test(text) && !/^(Kevra|[a-z]+(-[a-z0-9]+)*|[A-Z0-9_]+)$/.test(text.trim());

const texts = new Map();
const faults = [];

const isText = (node) => node?.type === "Literal" && typeof node.value === "string";
const isTranslation = (node) =>
  node?.type === "CallExpression" && node.callee.type === "Identifier" && node.callee.name === "t";
const unwrap = (node) => (node?.type === "JSXExpressionContainer" ? node.expression : node);
/** Both branches of a condition, or the value itself. */
const readBranches = (node) =>
  node?.type === "ConditionalExpression" ? [node.consequent, node.alternate].flatMap(readBranches) : [node];

/** The translated text, or the forms of a text with a plural. */
const readKey = (node) => {
  if (isText(node)) return node.value;
  if (node?.type !== "ObjectExpression") return undefined;
  const forms = Object.fromEntries(
    node.properties.filter(({ value }) => isText(value)).map(({ key, value }) => [key.name, value.value]),
  );
  return forms.one !== undefined && forms.other !== undefined ? forms : undefined;
};

/** What a constant holds that is translated where it is used: the texts of a table, or one text. */
const readConstant = (argument, constants) => {
  let name = argument;
  while (name?.type === "MemberExpression") name = name.object;
  let value = constants.get(name?.name);
  while (value?.expression) value = value.expression;
  const key = readKey(value);
  if (key !== undefined) return [key];
  return value?.type === "ObjectExpression"
    ? value.properties.map((property) => readKey(property.value)).filter((text) => text !== undefined)
    : [];
};

const findConstants = (node, constants = new Map()) => {
  if (typeof node !== "object" || node === null) return constants;
  if (node.type === "VariableDeclarator") constants.set(node.id.name, node.init);
  for (const value of Object.values(node)) findConstants(value, constants);
  return constants;
};

const namesOf = (node) => node?.name?.name ?? node?.key?.name ?? node?.key?.value;
const isShown = (node) =>
  node.type === "JSXAttribute"
    ? SHOWN.has(namesOf(node)) || SHOWN_BY_COMPONENTS.has(namesOf(node))
    : node.type === "Property" && SHOWN.has(namesOf(node));

/** What is wrong with how this node makes a text, if anything is. */
const findFault = (node) => {
  if (node.type === "JSXText" && isWording(node.value)) return `not translated: ${node.value.trim()}`;
  const values = isShown(node) ? readBranches(unwrap(node.value)) : [];
  for (const value of values) {
    if (isText(value) && isWording(value.value)) return `not translated: ${value.value}`;
    if (value?.type === "TemplateLiteral" && value.quasis.some(({ value: part }) => isWording(part.raw)))
      return "not translated: a text with values in it";
  }
  if (
    node.type === "BinaryExpression" &&
    node.operator === "+" &&
    [node.left, node.right].some(isTranslation)
  )
    return "a translation glued to something else: give it a placeholder";
  return undefined;
};

const add = (text, file) => {
  const name = JSON.stringify(text);
  texts.set(name, { text, files: new Set([...(texts.get(name)?.files ?? []), file]) });
};

const visit = (node, file, lineOf, constants) => {
  if (typeof node !== "object" || node === null) return;
  if (Array.isArray(node)) {
    for (const entry of node) visit(entry, file, lineOf, constants);
    return;
  }
  if (isTranslation(node)) {
    const [argument] = node.arguments;
    const key = readKey(argument);
    // For a text that the server sends, nothing is found here. Those with a translation also stand in the application's
    // code and are gathered there.
    for (const text of key === undefined ? readConstant(argument, constants) : [key]) add(text, file);
    if (typeof key === "string" && key !== key.trim())
      faults.push(`${file}:${lineOf(node)} a fragment of a sentence: "${key}"`);
    if (argument?.type === "TemplateLiteral" || argument?.type === "BinaryExpression")
      faults.push(`${file}:${lineOf(node)} a text for \`t\` that only exists while it runs`);
  }
  const fault = findFault(node);
  if (fault) faults.push(`${file}:${lineOf(node)} ${fault}`);
  for (const [key, value] of Object.entries(node))
    if (key !== "parent") visit(value, file, lineOf, constants);
};

/** Those of the server, which the application translates, stand where both find them. */
const REFUSALS = "app/core/refusals.ts";
const refusals = findConstants(parseSync(REFUSALS, readFileSync(REFUSALS, "utf8")).program);

for (const file of globSync(SOURCES).sort()) {
  if (LEFT_OUT.test(file)) continue;
  const source = readFileSync(file, "utf8");
  const { program } = parseSync(file, source);
  visit(
    program,
    file,
    ({ start }) => source.slice(0, start).split("\n").length,
    findConstants(program, new Map(refusals)),
  );
}

const output = "dist/texts.json";
mkdirSync(dirname(output), { recursive: true });
const gathered = [...texts.values()].map(({ text, files }) => ({ text, files: [...files] }));
writeFileSync(output, `${JSON.stringify(gathered, null, 2)}\n`);
console.log(`${gathered.length} texts in ${output}`);
const wordings = gathered.map(({ text }) => text);
if (process.argv.includes("--fill")) fillTables(wordings);
faults.push(...findTranslationFaults(wordings));
if (faults.length > 0) {
  console.error(faults.join("\n"));
  process.exitCode = 1;
}
