/*
 * Checks reading and writing of markup, sharing in `replaceElements`, and the fallback for numbers
 * that can't be read.
 */
import { expect, test } from "vitest";
import { element, parseNumericAttribute, parseXml, path, replaceElements, serializeXml } from "./xml";

test("markup is read and written, and what is not well formed is refused", () => {
  const text = '<svg width="2"><text x="&quot;1&quot;">Ham &amp; eggs &lt;3</text><g/></svg>';
  expect(serializeXml(parseXml(`<?xml version="1.0"?><!-- soup -->${text}`))).toBe(text);
  expect(parseXml("<a><![CDATA[1 < 2]]></a>").children).toEqual(["1 < 2"]);
  const entity = '<!DOCTYPE svg [ <!ENTITY ns_svg "http://www.w3.org/2000/svg"> ]>';
  expect(parseXml(`${entity}<svg xmlns="&ns_svg;"/>`).attributes.xmlns).toBe("http://www.w3.org/2000/svg");
  // The vertical tab and the lone surrogate each become one space, which is why the text ends with
  // one.
  expect(serializeXml(element("td", {}, ["Salt\v& pepper\ud800"]))).toBe("<td>Salt &amp; pepper </td>");
  for (const broken of ["", "soup", "<svg><br></svg>", "<svg>&nbsp;</svg>", "<svg", "<a/><b/>"])
    expect(() => parseXml(broken), broken).toThrow();
  // The outline is one flat list: 0 with a point moves, 2 with two points draws a quadratic curve,
  // 4 closes.
  expect(serializeXml(path([0, 1, 2, 2, 3, 4, 5, 6, 4], { fill: "black" }))).toBe(
    '<path fill="black" d="M1 2Q3 4 5 6Z"/>',
  );
});

test("what stays as it was is the same after something beside it was replaced", () => {
  const [left, right] = [element("left"), element("right", {}, [element("old"), "text"])];
  const root = element("root", {}, [left, right]);
  const replaced = replaceElements(root, ({ name }) => (name === "old" ? null : undefined));
  expect(replaced.children[0]).toBe(left);
  expect(replaced.children[1]).toEqual(element("right", {}, ["text"]));
  // `toBe` asks for the same object: without a replacement even the root isn't copied.
  expect(replaceElements(root, () => undefined)).toBe(root);
});

test.each([
  ["12.5", 12.5],
  ["", 0],
  ["12px", 7],
  [undefined, 7],
])("%j is the number %d, if need be the fallback", (text, number) => {
  // `Number("")` is 0, so an empty text never reaches the fallback of 7.
  expect(parseNumericAttribute(text, 7)).toBe(number);
});
