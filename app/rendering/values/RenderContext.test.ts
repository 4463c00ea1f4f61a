/*
 * Checks what formulas give for named variables, which names they refer to, which errors are kept
 * and who hears of changes. Cases that go through `evaluate` get a fresh context, so that no
 * variable or error passes from one row to the next. The tests of errors and listeners keep one
 * context over several calls, because they are about what it remembers.
 */
import { expect, it, test } from "vitest";
import { RenderContext, tokenize, TokenType } from "./RenderContext";

const evaluate = (value: unknown, variables: Readonly<Record<string, unknown>> = {}) =>
  new RenderContext(Object.entries(variables)).tryEvaluate(value);

// A failed formula gives undefined and does not throw. `constructor` fails like other unknown
// names, since the variables lie in an object without a prototype. The comma of "1,5 kg" is read
// as a decimal one, but "1,500" gives no result.
test.each([
  ["=price * 2", { price: "1.5" }, 3],
  ['=名前 & "!"', { 名前: "味噌" }, "味噌!"],
  ["=Net_weight", { "Net weight": 12 }, 12],
  ["=allergens", { allergens: ["Milk", "Eggs"] }, "Milk, Eggs"],
  ['=kevra_fda_net_wt(weight, "oz")', { weight: "12" }, "NET WT 12 OZ (340 g)"],
  ['=KEVRA_FDA_NET_WT(weight, "kg")', { weight: "1,5 kg" }, "NET WT 53 OZ (3.3 LBS) 1.5 kg"],
  ["=IF(TRUE, 1, missing)", {}, 1],
  ["=missing", {}, undefined],
  ["=constructor", {}, undefined],
  ['=KEVRA_FDA_NET_WT(1, "stones")', {}, undefined],
  ['=KEVRA_FDA_NET_WT(weight, "oz")', { weight: "" }, undefined],
  ['=KEVRA_FDA_NET_WT(weight, "kg")', { weight: "1,500" }, undefined],
  ["price * 2", { price: 1 }, "price * 2"],
  ["", {}, ""],
  [7, {}, 7],
])("%s with %o is %s", (value, variables, expected) => expect(evaluate(value, variables)).toBe(expected));

it("names variables after what people call them, in every language", () => {
  expect(["Use by", "2nd name", "消費期限", "製造日", "Größe (cm)"].map(RenderContext.transformKey)).toEqual([
    "Use_by",
    "_2nd_name",
    "消費期限",
    "製造日",
    "Größe__cm_",
  ]);
});

it("tells which variables a formula refers to", () => {
  // Names come once, in the order of first use. Functions, TRUE and the quoted "c" are not among
  // them.
  expect(RenderContext.parseVariables('=IF(a > 1, SUM(b, a), "c") & TRUE')).toEqual(["a", "b"]);
  expect(RenderContext.parseVariables("a + b")).toEqual([]);
  const symbols = tokenize("=a $ 消費期限").filter(({ type }) => type === TokenType.Symbol);
  expect(symbols.map(({ value }) => value)).toEqual(["a", "消費期限"]);
});

it("keeps the errors of formulas that still fail", () => {
  const context = new RenderContext();
  // Errors are kept by the text of the formula, so "=a" leaves one entry, not two.
  for (const formula of ["=a", "=a", "=b"]) context.tryEvaluate(formula);
  expect(context.getErrors()).toMatchObject([{ details: { formula: "=a" } }, { details: { formula: "=b" } }]);
  context.set([{ key: "a", value: 1 }]);
  // Setting the variable does not clear the error; evaluating the formula again does.
  context.tryEvaluate("=a");
  expect(context.getErrors()).toMatchObject([{ type: "FormulaEvaluationError", details: { formula: "=b" } }]);
});

it("tells of changes until nobody listens, also through an object that inherits from it", () => {
  const context = new RenderContext([["a", 1]]);
  const heir: RenderContext = Object.create(context);
  const changes: unknown[] = [];
  const end = context.subscribe((changed) => changes.push(...changed));
  // The heir has no records of its own: `set` finds those of the context through the prototype, so
  // the listener there is told.
  heir.set([{ key: "Use by", value: 2 }]);
  end();
  heir.set([{ key: "a", value: 3 }]);
  expect(changes).toEqual([{ key: "Use_by", value: 2 }]);
  // The change made after `end` was stored, though no longer told.
  expect([context.get("Use by"), context.parser.variables]).toEqual([2, { a: 3, Use_by: 2 }]);
});
