/*
 * Checks how the library tree is built, searched and traced, on one graph that all tests share and
 * none changes. The summer menu lies in two folders and is starred, while "wages" is starred but
 * in no folder.
 */
import { expect, test } from "vitest";
import { buildTree, getLineageRecursive, searchRecursive } from "./tree";

const file = (id: string, name: string) => ({ id, name, fileExtension: "pdf" });
const menu = file("menu", "Summer menu");
const graph = buildTree(
  [
    {
      id: "recipes",
      name: "Recipes",
      subcategories: [
        { id: "soups", name: "Soups", files: [file("chowder", "Chowder"), menu, null] },
        { id: "desserts", name: "Desserts", files: [] },
      ],
    },
    { id: "summer", name: "SUMMER", subcategories: [{ id: "terrace", name: "Terrace", files: [menu] }] },
  ],
  [menu, file("wages", "Wages")],
);

test("the library begins with what is starred, unless the person may no longer see it", () => {
  expect(graph.children.map(({ id }) => id)).toEqual(["starred", "recipes", "summer"]);
  // "wages" is dropped from the stars because no category contains it.
  expect(graph.children[0]?.children).toEqual([menu]);
});

test("an empty folder is a folder", () => {
  expect(graph.children[1]?.children?.[1]).toEqual({ id: "desserts", name: "Desserts", children: [] });
});

// "menu sum" finds "Summer menu" by the beginnings of its words, in any order. The menu comes
// twice, once for each folder, and its starred copy is not counted.
test.each([
  ["summer", ["summer"], ["menu", "menu"]],
  ["menu sum", [], ["menu", "menu"]],
  ["SOUP", ["soups"], []],
  ["", ["recipes", "soups", "desserts", "summer", "terrace"], ["chowder", "menu", "menu"]],
  ["sushi", [], []],
])(
  "a search for “%s” finds names by their words in either case, and nothing under the stars",
  (text, folders, files) => {
    const found = searchRecursive(graph, text);
    expect([found.folders, found.files].map((nodes) => nodes.map(({ id }) => id))).toEqual([folders, files]);
  },
);

test("a folder knows the way to it, until it is gone", () => {
  const lineageOf = (id: string) => getLineageRecursive(graph, id)?.map((node) => node.id);
  expect(lineageOf("terrace")).toEqual(["root", "summer", "terrace"]);
  // The starred folder is the first child, so the search in depth meets the menu there before it
  // reaches Soups.
  expect(lineageOf("menu")).toEqual(["root", "starred", "menu"]);
  // `getLineageRecursive` returns null here, which the optional call turns into undefined.
  expect(lineageOf("winter")).toBeUndefined();
});
