/*
 * Checks the inline parser by itself, then a whole document with every type of block, and last
 * some broken or empty texts that could trip the readers.
 */
import { expect, test } from "vitest";
import { parseInlines } from "./parseInlines";
import { parseMarkdown } from "./parseMarkdown";

// Spans are compared in full, so a mark that is absent must not show up as true. The last case
// nests three marks: the code inside the link inside the strong text carries them all, and the
// underscore in the address starts no emphasis.
test.each([
  ["plain", [{ text: "plain" }]],
  ["a **strong** word", [{ text: "a " }, { text: "strong", isStrong: true }, { text: " word" }]],
  [
    "_one_ and *two*",
    [{ text: "one", isEmphasis: true }, { text: " and " }, { text: "two", isEmphasis: true }],
  ],
  ["NOT_AN_EMPHASIS, 2 * 3 * 4", [{ text: "NOT_AN_EMPHASIS, 2 * 3 * 4" }]],
  ["`a_b_c *d*`", [{ text: "a_b_c *d*", isCode: true }]],
  [String.raw`\*as typed\*`, [{ text: "*" }, { text: "as typed" }, { text: "*" }]],
  [
    "**see [`Text`](https://kevra.example/a_b)**",
    [
      { text: "see ", isStrong: true },
      { text: "Text", isStrong: true, isCode: true, address: "https://kevra.example/a_b" },
    ],
  ],
])("%s", (text, spans) => expect(parseInlines(text)).toEqual(spans));

const plain = (text: string) => [{ text }];

// The blocks follow each other without blank lines, so each has to find its own end. The indents 0
// and 4 become the depths 0 and 1.
test("a document comes apart into its blocks", () => {
  const document = `
# Button
Says what
it does.
## Props ##
- \`type\`
  goes on
    1. first
* last
---
| name | value |
|------|:-----:|
| a    | 1     |
\`\`\`tsx
# no heading

<Button />
\`\`\`
The end`;
  expect(parseMarkdown(document)).toEqual([
    { type: "heading", level: 1, spans: plain("Button") },
    { type: "paragraph", spans: plain("Says what it does.") },
    { type: "heading", level: 2, spans: plain("Props") },
    {
      type: "list",
      items: [
        { marker: "•", depth: 0, spans: [{ text: "type", isCode: true }, { text: " goes on" }] },
        { marker: "1.", depth: 1, spans: plain("first") },
        { marker: "•", depth: 0, spans: plain("last") },
      ],
    },
    { type: "line" },
    { type: "table", header: [plain("name"), plain("value")], rows: [[plain("a"), plain("1")]] },
    { type: "code", text: "# no heading\n\n<Button />" },
    { type: "paragraph", spans: plain("The end") },
  ]);
});

// A fence without an end, signs without text and tables without content must still use up their
// lines, or the loop would not finish.
test.each(["", "  \n\n", "```", "- ", "#", "|\n|", "| |\n|-|", "**", "[a](", "1."])(
  "%j is read to its end",
  (text) => expect(parseMarkdown(text)).toBeInstanceOf(Array),
);
