import { expect, test } from "vitest";
import { orderRows } from "./order";
import { filterOptions, parseInput } from "./values";

test.each([
  ["number", "12a", 12],
  ["number", "-3.5", -3.5],
  ["number", "abc", undefined],
  ["number", " ", 0],
  ["integer", "7.9", 7],
  ["integer", "7,9", 7],
  ["integer", "1,000", 1000],
  ["number", "1,250.5", 1250.5],
  ["number", "1,250", 0],
  ["integer", "3-4", 3],
  ["integer", "-3 - 4", -3],
  ["integer", "--5", undefined],
  ["number", "1.2.3", 1.2],
  ["integer", "\u22125", -5],
  ["integer", "１２", 12],
  ["number", "١٫٥", 1.5],
  ["text", "7.9", "7.9"],
] as const)("a %s cell reads %j as %j", (type, text, value) => {
  expect(parseInput(type, text)).toBe(value);
});

test("finds options by all of the words", () => {
  const options = ["Chicken", "Chips", { value: 3, label: "Rice chips" }];
  const find = (search: string) => filterOptions(options, search).map(({ label }) => label);
  expect(find("ch  ic")).toEqual(["Chicken", "Rice chips"]);
  expect(find("CH")).toHaveLength(3);
});

test("orders by number, text or label, with empty cells last and equal rows as given", () => {
  const columns = [
    { key: "amount", label: "", type: "number" },
    { key: "name", label: "" },
    {
      key: "unit",
      label: "",
      type: "select",
      options: [
        { value: 1, label: "Box" },
        { value: 2, label: "Bag" },
      ],
    },
  ] as const;
  const rows = [
    { id: "a", amount: 10, name: "Soup 10", unit: 1 },
    { id: "b", amount: 9, name: "soup 9", unit: 2 },
    { id: "c", amount: 9, name: "", unit: 1 },
  ];
  const order = (column: string, direction: "asc" | "desc" = "asc", search = "") =>
    orderRows(rows, columns, search, { column, direction })
      .map(({ id }) => id)
      .join("");
  expect([order("amount"), order("name"), order("name", "desc"), order("unit")]).toEqual([
    "bca",
    "bac",
    "abc",
    "bac",
  ]);
  expect(order("amount", "asc", "SOUP box")).toBe("a");
});
