/*
 * Runs the flow at print time on a store, from opening it to what the labels would print. Labels
 * are built as plain data, `open` dispatches them into a new store, and values are then entered
 * through the same actions for each test. Expectations read three results: the flow's state, the
 * settings written into the labels' templates, and the first validation error. Some go one step
 * further and build the render contexts that the print queue uses. The clock is driven by the
 * tests, as days and shown dates depend on it.
 */
import { describe, expect, test } from "vitest";
import { CUSTOM_LABEL_ID } from "../../../core/equipment";
import { toGlobalId } from "../../../core/globalId";
import { now } from "../../../core/time";
import type { PrinterDevice } from "../../../peripherals/deviceManager/devices";
import type { CloudPrinter } from "../../../peripherals/printers/CloudPrinter";
import { getLabelSize } from "../../../peripherals/printers/labelSize";
import { getLabelRenderContexts } from "../../../printing/queue/renderContexts";
import { defaultPreferences } from "../../../state/settings/preferences";
import { driveClock } from "../../../testing/clock";
import { emptyDatabase } from "../../../testing/database.node";
import { openStore } from "../../../testing/store";
import { validateDay } from "../inputs/validateDay";
import { findValidationError } from "../printFilledIn";
import {
  AtPrintTimeModule,
  initializeAtPrintTime,
  renewDates,
  selectActiveLabel,
  selectActiveNames,
  selectAtPrintTimeState,
  setActiveInputId,
  updateInputValue,
  updateProductForAllLabels,
  updateRenderContextVariable,
} from "./atPrintTime";
import { getCustomProduct, type Product } from "./AtPrintTimeState";
import { type DurationDateFields, getDaysFromToday } from "./durationDate";
import type { Opening } from "./initialize";
import type { FlowLabel } from "./inputs";
import { findNextInput } from "./nextInput";
import { parseProductVariables } from "./productVariables";
import { createLabelContext, createPreviewContext, createRenderContextFromState } from "./renderContext";

/**
 * The last test on dates counts on where this clock starts: three days of shelf life end on the
 * 14th, so today is the 11th, and 15 hours later it has to be the 12th.
 */
const time = driveClock();
const database = emptyDatabase();

/**
 * The type goes into the layout as well as into the template's variables. Other settings go just
 * into the variables.
 */
interface ItemOf {
  readonly type: string;
  readonly [setting: string]: unknown;
}

/** A label with all its items in one row. */
function labelWith(
  name: string,
  items: Readonly<Record<string, ItemOf>>,
  { rules, ...more }: Partial<FlowLabel> & { readonly rules?: readonly unknown[] } = {},
): FlowLabel {
  // Makes the size "2x1", which is also the `labelSize` of the printers below. A label of another
  // size would change which printers fit.
  const size = { width: 2, height: 1 };
  // The ids tie the parts together: the row lists them, the layout gives their types, and
  // `templateVars` holds their settings under the same keys.
  const ids = Object.keys(items);
  // `more` is spread last and at the level of the label. So `asksForProduct` sets the label's own
  // `templateVars`, and those of the template stay as they are.
  return {
    id: toGlobalId("Label", name),
    name,
    template: {
      id: toGlobalId("LabelTemplate", name),
      ...size,
      data: {
        size,
        layout: {
          order: ["section"],
          sections: { section: { order: ["column"], size: 100 } },
          columns: { column: { order: ["row"], size: 100 } },
          rows: { row: { order: ids, size: 100 } },
          items: Object.fromEntries(ids.map((id) => [id, { type: items[id]!.type }])),
        },
      },
      templateVars: { ...items, ...(rules && { validationRules: rules }) },
    },
    ...more,
  };
}

const guest = { type: "TextInput", label: "Guest" };
const weight = { type: "WeightInput", label: "Weight", defaultUnit: "lb" };
const pickUp = { type: "DateTimeInput", label: "Pick up" };

/**
 * Has just the fields that these tests need, hence the cast by way of `unknown`. Id and serial are
 * the same, so either one tells which printer was taken.
 */
const printer = (serial: string): PrinterDevice =>
  ({ id: serial, serial, labelSize: "2x1", connected: ["WiFi"], typeIds: {} }) as unknown as PrinterDevice;

/**
 * The value of `days` is text, as in all product variables here. Formulas such as "=days * 86400"
 * turn it into seconds: 3 gives 259200.
 */
const soup: Product = {
  id: toGlobalId("Product", "soup"),
  name: "Soup",
  productVariables: [
    { key: "Allergens", value: "Milk" },
    { key: "days", value: "3" },
  ],
};
/**
 * Has no variables, so whatever a label still says after a change from soup to this one would be a
 * leftover.
 */
const pie: Product = { id: toGlobalId("Product", "pie"), name: "Pie", productVariables: [] };

function open(labels: readonly FlowLabel[], opening: Partial<Opening> = {}) {
  const store = openStore({});
  // The module brings the state of the flow, so it has to be in the store before the opening
  // action is dispatched.
  store.addModules([AtPrintTimeModule]);
  // With a single printer there is nothing to choose, so "printer" isn't among the inputs unless a
  // test passes more of them.
  const printers = [printer("one")];
  const rest = { autoPrint: false, products: [], cloudPrinters: [], preferences: defaultPreferences };
  // `opening` comes last and replaces any of the defaults, the printers and labels included.
  store.dispatch(initializeAtPrintTime({ ...rest, printers, labels, ...opening }));
  return {
    store,
    // Read from the store at each access. Destructuring it takes a snapshot instead, which later
    // entries don't change.
    get flow() {
      return selectAtPrintTimeState(store.getState());
    },
    // Takes the id of an input, which is the id of the item as long as no two templates use the
    // same id for different things.
    enter: (itemId: string, valueOrUpdater: Parameters<typeof updateInputValue>[0]["valueOrUpdater"]) =>
      store.dispatch(updateInputValue({ itemId, valueOrUpdater })),
    // Reads what was written into the template of the label at that position, not the value in the
    // form. The two differ, for example for options, dates and converted weights. An unknown label
    // or item gives undefined.
    printed(id: string, at = 0) {
      const settings = selectAtPrintTimeState(store.getState()).labels[at]?.template.templateVars?.[id];
      return (settings as { readonly input?: unknown } | undefined)?.input;
    },
  };
}

const two = [printer("one"), printer("two")];
const cloud = [{ id: "cloud", serial: "cloud", labelSize: "2x1", lastKnownStatus: "READY" } as CloudPrinter];
const asksForProduct = { templateVars: { determineProductAtPrintTime: true } };
const plain = labelWith("Plain", { text: { type: "Text" } });
const wide = { ...plain, template: { ...plain.template, width: 3 } };
const onStock = {
  ...plain,
  template: { ...plain.template, media: { id: "stock" } },
};
/**
 * `gross` and `again` have the same label and so share one input, listed under the first id.
 * `other` is named differently and gets its own.
 */
const twoWeights = labelWith("Fish", { gross: weight, again: weight, other: { ...weight, label: "Ice" } });

// The columns after the title are the labels, what differs from the default opening, the expected
// order of inputs, and the one where people begin. These last two can differ: `pickUp` is listed
// first but starts with a date, so people begin at `guest`. Some titles continue the one above:
// they tell when a cloud printer is no choice, although it has the right size.
test.each<[string, readonly FlowLabel[], Partial<Opening>, readonly string[], string]>([
  ["nothing to ask", [plain], {}, ["quantity"], "quantity"],
  ["several printers", [plain], { printers: two }, ["printer", "quantity"], "printer"],
  ["a printer of another device", [plain], { cloudPrinters: cloud }, ["printer", "quantity"], "printer"],
  [
    "which it cannot tell what was entered",
    [labelWith("A", { guest })],
    { cloudPrinters: cloud },
    ["guest", "quantity"],
    "guest",
  ],
  [
    "nor for which product",
    [labelWith("A", {}, asksForProduct)],
    { cloudPrinters: cloud },
    ["product", "quantity"],
    "product",
  ],
  [
    "nor how large its paper is",
    [{ ...plain, id: CUSTOM_LABEL_ID }],
    { cloudPrinters: cloud },
    ["quantity"],
    "quantity",
  ],
  ["several sizes", [plain, wide], { printers: two }, ["quantity"], "quantity"],
  ["a certain stock", [onStock], { printers: two }, ["quantity"], "quantity"],
  [
    "dates have a value already",
    [labelWith("A", { guest, pickUp })],
    {},
    ["pickUp", "guest", "quantity"],
    "guest",
  ],
  [
    "a product first",
    [labelWith("A", { guest }, asksForProduct)],
    {},
    ["product", "guest", "quantity"],
    "product",
  ],
  ["a weight of one name once", [twoWeights], {}, ["gross", "other", "quantity"], "gross"],
  [
    "a batch of one template",
    [labelWith("A", { guest }), labelWith("B", { guest })],
    {},
    ["guest", "quantity"],
    "guest",
  ],
  ["prints by itself", [labelWith("A", { guest })], { autoPrint: true }, ["guest"], "guest"],
])("what is asked for, and where people begin: %s", (_, labels, opening, order, active) => {
  const { flow } = open(labels, opening);
  // Compares the whole list, so an input that shouldn't be asked for fails the case just as a
  // missing one does.
  expect(flow.inputOrder).toEqual(order);
  expect(flow.activeInputId).toBe(active);
});

test("the printer that somebody has chosen for such labels is selected", () => {
  // Choices are kept by label size, which is why the key has to match the "2x1" of the label.
  const preferences = {
    ...defaultPreferences,
    printers: { ...defaultPreferences.printers, chosen: { "2x1": ["two"] } },
  };
  // The chosen printer is the second in the list, so simply taking the first one would fail here.
  expect(open([plain], { printers: two, preferences }).flow.printConfig.selectedPrinter?.serial).toBe("two");
});

test("labels without a size of their own are as large as the paper, and go to its printer", () => {
  // Puts the sizes of the labels and that of the selected printer into one list, so a mismatch
  // between them shows at once.
  const sizesOf = ({ flow }: ReturnType<typeof open>) => [
    ...flow.labels.map(({ template }) => getLabelSize(template.width, template.height)),
    flow.printConfig.selectedPrinter?.labelSize,
  ];
  // A width and height of -1 mean that the label has no size of its own.
  const sizeless = { ...plain, template: { ...plain.template, width: -1, height: -1 } };
  expect(sizesOf(open([sizeless, plain], { paper: { width: 2, height: 1 } }))).toEqual(["2x1", "2x1", "2x1"]);
  // Paper from a roll has a width but no height. Its size is then "2" alone, and the printer has
  // to state the same.
  const continuous = { ...plain, template: { ...plain.template, height: null } };
  const printers = [{ ...printer("roll"), labelSize: "2" }];
  expect(sizesOf(open([sizeless, continuous], { paper: { width: 2 }, printers }))).toEqual(["2", "2", "2"]);
});

test("labels get what is entered, as they print it", () => {
  // The template comes with two options selected. They must not survive, or the label would list
  // allergens that nobody picked.
  const options = { type: "MultiSelectInput", label: "Contains", input: ["Milk", "Egg"] };
  const flow = open([labelWith("A", { guest, options, pickUp }), twoWeights]);
  // The updater gets the current value. It has to be an empty text at first, since undefined would
  // make this "undefinedAna".
  flow.enter("guest", (current) => `${current as string}Ana`);
  // An option has a value and a name to show. The label gets the value, "Soy", and not "Soybeans".
  flow.enter("options", [{ id: "1", value: "Soy", name: "Soybeans" }]);
  flow.enter("gross", "2.5");
  expect(flow.printed("guest")).toBe("Ana");
  expect(flow.printed("options"), "nothing stays that nobody chose").toEqual(["Soy"]);
  expect(flow.printed("pickUp")).toMatch(/^\w+day, \w+ \d+ \d{4}, \d+:\d\d [ap]m$/);
  // One entry reaches both items named "Weight", while "Ice" stays empty.
  expect(["gross", "again", "other"].map((id) => flow.printed(id, 1))).toEqual(["2.5", "2.5", ""]);
  // Formulas find an entry by the label of its input, not by the item's id, and get a number that
  // they can calculate with.
  expect(createRenderContextFromState(flow.flow).tryEvaluate("=Weight * 2")).toBe(5);
});

test("of several labels that get what is entered, the first one is shown, and all are named", () => {
  // The first label has no inputs, so the flow starts at a `guest` that belongs to B and C alone.
  const [one, two, three] = ["A", "B", "C"].map((name) => labelWith(name, name === "A" ? {} : { guest }));
  const { store } = open([one!, two!, three!]);
  const shown = () => [selectActiveLabel(store.getState())?.name, selectActiveNames(store.getState())];
  expect(shown()).toEqual(["B", "B, C"]);
  // The number of copies concerns the whole batch, so even the label without inputs is shown and
  // named.
  store.dispatch(setActiveInputId("quantity"));
  expect(shown()).toEqual(["A", "A, B, C"]);
});

test("templates that number their items alike ask each for its own", () => {
  const least = { operator: ">", operands: ["first", 0], message: "Weigh it" };
  // All three items have the id "first" but differ in type or label, so they must not be merged
  // into one input as equal items would be.
  const flow = open([
    labelWith("A", { first: guest }),
    labelWith("B", { first: weight }, { rules: [least] }),
    labelWith("C", { first: { ...guest, label: "Driver" } }),
  ]);
  // The item ids are no help here, as they are the same. The ids of the inputs come from their
  // order, which follows that of the labels; the quantity comes fourth and is left out.
  const [ofGuest, ofWeight, ofDriver] = flow.flow.inputOrder as [string, string, string];
  expect(findValidationError(flow.flow)).toBe("Weigh it");
  flow.enter(ofGuest, "Ana");
  flow.enter(ofWeight, "2");
  flow.enter(ofDriver, "Ben");
  expect([0, 1, 2].map((at) => flow.printed("first", at))).toEqual(["Ana", "2", "Ben"]);
  // The rule of B names its operand "first" and has to find the weight 2 there, not "Ana" or "Ben"
  // from the other templates.
  expect(findValidationError(flow.flow)).toBeUndefined();
});

test("what cannot be printed is known from the start", () => {
  // The left operand is the id of an item. The right one may be a number or a formula, which is
  // worked out when the rule is checked.
  const rule = (operator: string, other: unknown, message: string) => ({
    operator,
    operands: ["weight", other],
    message,
  });
  const rules = [
    rule(">", 0, "Weigh it"),
    rule("<", "=most", "Too heavy"),
    rule(">=", "=0.1 + 0.2", "Too light"),
    rule("==", 5, "Not five"),
  ];
  const options = { type: "MultiSelectInput", label: "Contains", minSelections: "2" };
  // Leaves out the last rule, "Not five", which could never hold together with the values entered
  // below.
  const first = labelWith("A", { weight }, { rules: rules.slice(0, 3) });
  // An empty list is truthy, so `labelWith` still sets `validationRules`. Leaving `rules` out
  // would set no such key.
  const second = labelWith("B", { options }, { rules: [] });
  const flow = open([first, second]);
  const errors = (id: string) => flow.flow.inputs[id]?.validationErrors;
  // The limit is text with a decimal comma. It has to be read as 10.5, so that 12 is over it.
  flow.store.dispatch(updateRenderContextVariable({ key: "most", value: "10,5" }));
  expect(findValidationError(flow.flow)).toBe("Weigh it");
  flow.enter("weight", "12");
  expect(errors("weight"), "rules of every template count").toEqual(["Too heavy"]);
  // In floating point, 0.1 + 0.2 is 0.30000000000000004. An exact comparison would find 0.3 too
  // light, so the check has to allow for this. With the weight in order, the next error is that of
  // the options.
  flow.enter("weight", "0,3");
  expect(findValidationError(flow.flow)).toBe("Please select at least 1 item");
  flow.enter(
    "options",
    [1, 2].map((id) => ({ id: `${id}`, value: `${id}`, name: "" })),
  );
  expect(findValidationError(flow.flow)).toBeUndefined();

  // The typed "5" looks equal to the number 5, yet "==" compares without converting, so the rule
  // still fails.
  const exact = open([labelWith("A", { weight }, { rules: rules.slice(3) })]);
  exact.enter("weight", "5");
  expect(findValidationError(exact.flow), "a text is no number").toBe("Not five");
});

test("a typed weight is read as a whole, and neither it nor the quantity prints as another number", () => {
  const flow = open([labelWith("A", { weight }, { rules: [] })]);
  // Where both separators occur, the last one is the decimal one. A single comma before one digit
  // is a decimal comma as well. "1,250" could be 1250 or 1.25, so nothing is printed and people
  // are asked to type it differently.
  for (const [typed, printed, error] of [
    ["1,250.5", "1250.5", undefined],
    ["1.250,5", "1250.5", undefined],
    ["1,5", "1.5", undefined],
    ["1,250", "", "Not clear. Type 1250 or 1.25."],
  ]) {
    flow.enter("weight", typed ?? "");
    expect([flow.printed("weight"), findValidationError(flow.flow)]).toEqual([printed, error]);
  }
  // Clears the error of the weight first, since just one error is reported and it would hide that
  // of the quantity.
  flow.enter("weight", "2");
  flow.enter("quantity", "1.5");
  expect(findValidationError(flow.flow)).toBe("Whole numbers only");
  flow.enter("quantity", "2");
  expect(findValidationError(flow.flow)).toBeUndefined();
});

test("a product brings its own words, and takes those of the one before away", () => {
  const flow = open([labelWith("A", { guest }, asksForProduct)]);
  // A context is built from the state of that moment, so it has to be made again after each
  // change.
  const variables = () => createRenderContextFromState(flow.flow);
  expect(findValidationError(flow.flow)).toBe("Please select a product");
  flow.enter("guest", "Ana");
  // The label takes the chosen product as its own, so the name typed before is emptied along with
  // the change.
  flow.store.dispatch(updateProductForAllLabels({ product: soup }));
  expect(variables().get("Allergens")).toBe("Milk");
  expect(flow.printed("guest"), "it was for another product").toBe("");
  flow.store.dispatch(updateProductForAllLabels({ product: pie }));
  expect(variables().get("Allergens")).toBeUndefined();
  // The custom product has an id like any other. That is enough to count as chosen, though it has
  // no variables.
  flow.store.dispatch(updateProductForAllLabels({ product: getCustomProduct() }));
  expect(findValidationError(flow.flow)).toBeUndefined();
});

test("before a product is chosen, what the labels will say of it is blank", () => {
  const flow = open([
    labelWith("A", { milk: { type: "ProductField", product: "Allergens" } }, asksForProduct),
  ]);
  // The empty text differs from undefined on purpose: it keeps the place of the variable blank in
  // the preview until a product is known.
  const allergens = () => createPreviewContext(flow.flow).get("Allergens");
  expect(allergens()).toBe("");
  flow.store.dispatch(updateRenderContextVariable({ key: "Allergens", value: "Nuts" }));
  expect(allergens()).toBe("Nuts");
  // Choosing a product drops the "Nuts" typed before. This one has no allergens, so the variable
  // is now missing instead of blank.
  flow.store.dispatch(updateProductForAllLabels({ product: pie }));
  expect(allergens(), "the print lacks it too").toBeUndefined();
});

test("labels of several products keep their own words", () => {
  // Passes id and name without variables, so these have to come from the `products` given at the
  // opening.
  const of = (product: Product) => ({ product: { id: product.id, name: product.name } });
  const products = [soup, pie];
  const variablesOf = (labels: readonly FlowLabel[]) =>
    open(labels, { products }).flow.renderContextConfig.renderContextVariables;
  expect(variablesOf([labelWith("A", {}, of(soup)), labelWith("B", {}, of(soup))])).toMatchObject({
    Allergens: "Milk",
  });
  // Two product ids mean that no product is shared. Variables in the common state would then state
  // one product's words on the other's label.
  expect(variablesOf([labelWith("A", {}, of(soup)), labelWith("B", {}, of(pie))])).toEqual({});
});

/**
 * Has the same name as the product variable, so the tests below can tell an entry from what a
 * product says.
 */
const chooses = { type: "MultiSelectInput", label: "Allergens" };
const states = { type: "ProductField", product: "Allergens" };
/** What each label prints for a variable. */
const printedFor = async ({ flow }: ReturnType<typeof open>, name: string) => {
  // Combines what was entered with each label's own product, in the way the print queue does. The
  // results are in the order of the labels.
  const entered = createRenderContextFromState(flow);
  const contexts = await getLabelRenderContexts(flow.labels, entered, database.connection);
  return contexts.map((context) => context.get(name));
};

test("what is entered for one label of a batch says nothing of another one's product", async () => {
  const roll = labelWith("Roll", { states }, { product: soup });
  const note = labelWith("Note", { text: { type: "Text", input: "=Allergens" } });
  const silent = labelWith("Silent", { states }, { product: pie });
  const flow = open([labelWith("Tray", { chooses }), roll, silent, note], { products: [soup, pie] });
  flow.enter("chooses", [{ id: "1", value: "Fish", name: "Fish" }]);
  // Tray and Note have no product and take the entry. Roll keeps the "Milk" of its soup. Silent
  // has a product without allergens, and that gap must not be filled with "Fish".
  expect(await printedFor(flow, "Allergens")).toEqual([["Fish"], "Milk", undefined, ["Fish"]]);
});

test("a product is chosen for the labels that ask for one or have none", async () => {
  // Keeps the id and the name of the pie, which is why "Pie" is expected for the label called
  // "Salad".
  const salad = { ...pie, productVariables: [{ key: "Allergens", value: "Fish" }] };
  const flow = open(
    [
      labelWith("Salad", { states, guest }, { product: salad }),
      labelWith("Any", { states }, asksForProduct),
      labelWith("Its tray", { chooses }),
    ],
    { products: [salad] },
  );
  const choose = (product: Product) => flow.store.dispatch(updateProductForAllLabels({ product }));
  const names = () => flow.flow.labels.map(({ product }) => product?.name);
  flow.enter("guest", "Ana");
  // Choosing twice shows that the labels without a product of their own stay open to a later
  // choice after the first one.
  choose(getCustomProduct());
  choose(soup);
  expect(names()).toEqual(["Pie", "Soup", "Soup"]);
  expect(flow.printed("guest"), "it is for another product").toBe("Ana");
  // The tray asks for allergens itself. Nothing is selected there, so it says an empty list and
  // not the "Milk" of the chosen product.
  expect(await printedFor(flow, "Allergens")).toEqual(["Fish", "Milk", []]);
  flow.store.dispatch(updateRenderContextVariable({ key: "Allergens", value: "Milk, egg" }));
  expect(await printedFor(flow, "Allergens")).toEqual(["Fish", "Milk, egg", []]);
  // Now the shared product is the same as the one that the first label keeps. A change of its
  // variables therefore reaches that label too, which it didn't while soup was chosen.
  choose(salad);
  flow.store.dispatch(updateRenderContextVariable({ key: "Allergens", value: "None" }));
  expect(await printedFor(flow, "Allergens"), "wherever it stands").toEqual(["None", "None", []]);
  flow.store.dispatch(setActiveInputId("__VARIABLE_Allergens"));
  expect(selectActiveNames(flow.store.getState())).toBe("Salad, Any, Its tray");
});

test("a weight is entered once, and stated in the unit of each item", () => {
  const inKilos = { ...weight, defaultUnit: "kg" };
  // The unit "ea" is no unit of weight, so there is nothing to convert and the number is taken
  // over as typed.
  const flow = open([
    labelWith("A", { first: weight, again: inKilos, third: { ...weight, defaultUnit: "ea" } }),
  ]);
  flow.enter("first", "2.5");
  // 2.5 lb are 1.134 kg, printed with two decimal places as "1.13".
  expect(["first", "again", "third"].map((id) => flow.printed(id))).toEqual(["2.5", "1.13", "2.5"]);
  expect(createLabelContext(flow.flow, flow.flow.labels[0]?.id).tryEvaluate("=Weight * 2")).toBe(5);

  const least = { operator: ">=", operands: ["first", 2], message: "Too light" };
  const batch = open([
    labelWith("A", { first: inKilos }, { rules: [least] }),
    labelWith("B", { first: weight }),
  ]);
  // The entry counts in pounds: 3 lb are 1.36 kg and miss the limit of 2, while 5 lb are 2.27 kg
  // and pass. Comparing the typed 3 itself would let it through.
  batch.enter("first", "3");
  expect(findValidationError(batch.flow), "in kilos").toBe("Too light");
  batch.enter("first", "5");
  expect(findValidationError(batch.flow)).toBeUndefined();
});

test("a label without a price has that of the print, also where people enter it", async () => {
  const price = { type: "NumberInput", label: "price" };
  const pricedSoup = { ...soup, productVariables: [{ key: "price", value: "13" }] };
  const pricedPie = { ...pie, productVariables: [{ key: "price", value: "9" }] };
  const code = { type: "Barcode" };
  const labels = [
    labelWith("Tag", { price, shown: { type: "Price", price: "=price" } }, { product: pricedSoup }),
    labelWith("Code", { code }, { product: pricedSoup }),
    labelWith("Code of another product", { code }, { product: pricedPie }),
  ];
  // `flow` is a snapshot from before the price is entered. The labels in it lack the 20, so it
  // reaches the contexts through `entered`, which is built from the store's later state.
  const { flow, enter, store } = open(labels, { products: [pricedSoup, pricedPie] });
  enter("price", "20");
  const entered = createRenderContextFromState(selectAtPrintTimeState(store.getState()));
  const contexts = await getLabelRenderContexts(flow.labels, entered, database.connection);
  // The second label shows no price and has no input for it, but shares the product of the first
  // and gets its 20. The pie keeps its 9.
  expect(contexts.map((context) => context.getPrice()?.price)).toEqual([20, 20, 9]);
  store.dispatch(setActiveInputId("price"));
  expect(selectActiveNames(store.getState())).toBe("Tag, Code");
});

describe("a day for a batch of several products", () => {
  // The duration is in seconds and depends on the product: 7 days give 604800.
  const useBy = { type: "DurationDate", label: "Use by", duration: "=days * 86400" };
  // Makes a product that also carries the item for its label. Without `days` the formula has
  // nothing to work with, which isn't the same as 0, where the product is known to last for today.
  const keeps = (name: string, days?: number, atPrintTimeAdjustments = "reductionsAndAdditions") => ({
    id: toGlobalId("Product", name),
    name,
    productVariables: days === undefined ? [] : [{ key: "days", value: String(days) }],
    item: { ...useBy, atPrintTimeAdjustments },
  });
  type Kept = ReturnType<typeof keeps>;
  const [feta, mozzarella, ricotta, quark] = [
    keeps("Feta", 7),
    keeps("Mozzarella", 3),
    keeps("Ricotta", 2),
    keeps("Quark", 2),
  ];
  const [bread, rolls] = [keeps("Bread", 0), keeps("Rolls", 0)];
  const [herbs, cress] = [keeps("Herbs"), keeps("Cress")];
  // Builds the product again from its name, so the days are lost unless they are passed once more,
  // as for `quark` below.
  const reduced = ({ name }: Kept, days?: number) => keeps(name, days, "reductionsOnly");
  const openBatch = (products: readonly Kept[]) => {
    // The items share id and label, so the batch has one input for the day, even where their
    // adjustments differ.
    const labels = products.map((product) => labelWith(product.name, { useBy: product.item }, { product }));
    const flow = open(labels, { products });
    const fields = () => flow.flow.inputs.useBy!.value as DurationDateFields;
    return {
      ...flow,
      fields,
      /** Gives the reason why it can't be chosen, if there is one. */
      choose: (days: number) => {
        // Goes by whole days from midnight, in Unix seconds like the other dates of the input.
        const current = now().startOf("day").add(days, "day").unix();
        // Checks first and enters the day just when it is allowed, so a refused choice leaves the
        // state unchanged.
        const error = validateDay(current, fields());
        if (!error) flow.enter("useBy", { ...fields(), current });
        return error;
      },
      shown: () => getDaysFromToday(fields().current),
      /** What the labels say, and what formulas find. */
      stated: () => {
        const context = createRenderContextFromState(flow.flow);
        return flow.flow.labels.map(({ id }, at) => {
          const day = flow.printed("useBy", at) as number;
          // Checked within the helper, so each case also proves that formulas get the same day as
          // the one printed on that label.
          expect(context.ofLabels.get(id)?.find(({ key }) => key === "Use by")?.value).toBe(day);
          return getDaysFromToday(day);
        });
      },
    };
  };

  // The numbers are days from today: the day shown at first, what each label says, the day chosen,
  // and what the labels say then. The input starts at the latest of the own days. A label takes
  // the earlier of the chosen day and its own: 5 turns 7, 3, 2 into 5, 3, 2. Where no shelf life
  // is known, the chosen day counts unless the template permits reductions only. Where all have
  // the same day, a later one is fine for all.
  test.each<[string, readonly Kept[], number, readonly number[], number, readonly number[]]>([
    ["an earlier one", [feta, mozzarella, ricotta], 7, [7, 3, 2], 5, [5, 3, 2]],
    ["one that is earlier for all", [ricotta, mozzarella, feta], 7, [2, 3, 7], 1, [1, 1, 1]],
    ["one for what nobody knows", [feta, herbs, ricotta], 7, [7, 0, 2], 9, [7, 9, 2]],
    ["one for several of those", [herbs, cress], 0, [0, 0], 4, [4, 4]],
    ["a later one, for a single label", [ricotta], 2, [2], 9, [9]],
    ["a later one, as all keep equally long", [ricotta, quark], 2, [2, 2], 9, [9, 9]],
    ["a later one than today", [bread, rolls], 0, [0, 0], 3, [3, 3]],
    ["none that a template doesn't allow", [feta, reduced(herbs), ricotta], 7, [7, 0, 2], 6, [6, 0, 2]],
  ])("%s", (_, products, first, own, chosen, after) => {
    const batch = openBatch(products);
    expect([batch.shown(), batch.stated()]).toEqual([first, own]);
    expect(batch.choose(chosen)).toBeUndefined();
    expect([batch.shown(), batch.stated()]).toEqual([chosen, after]);
  });

  test.each<[string, readonly Kept[], number]>([
    ["products that keep differently", [feta, ricotta], 7],
    ["one that is for today only", [bread, reduced(herbs)], 0],
    ["the strictest template", [ricotta, reduced(quark, 2)], 2],
    ["the strictest template, where nobody knows", [feta, reduced(herbs)], 7],
  ])("can't be too late for %s", (_, products, last) => {
    // Ricotta and quark both last 2 days, which alone would permit a later day as in the cases
    // above. One template that permits reductions only is enough to prevent it.
    const batch = openBatch(products);
    // Tries both sides of the limit. The refused day comes first and isn't entered, so the second
    // choice starts from the same state.
    expect(batch.choose(last + 1)).toBe(`Cannot select a date beyond ${last} days`);
    expect(batch.choose(last)).toBeUndefined();
  });

  test("stays where one template allows no change", () => {
    expect(openBatch([feta, keeps("Sign", 7, "none")]).fields().atPrintTimeAdjustments).toBe("none");
  });
});

test("in a batch of several products, what a template works out goes by the label's own", () => {
  const portions = { type: "NumberInput", label: "Portions" };
  // "=days" has to be worked out for each label, since the batch has no common value: the limit is
  // 3 for the soup and 7 for the cake.
  const most = { operator: "<=", operands: ["portions", "=days"], message: "Too many" };
  const of = (product: Product) => labelWith(product.name ?? "", { portions }, { product, rules: [most] });
  const cake = { ...pie, productVariables: [{ key: "days", value: "7" }] };
  const flow = open([of(soup), of(cake)], { products: [soup, cake] });
  // 4 is fine for the cake but over the limit of the soup, and one failing label is enough to hold
  // up the batch. 3 equals the lower limit and passes.
  flow.enter("portions", "4");
  expect(findValidationError(flow.flow)).toBe("Too many");
  flow.enter("portions", "3");
  expect(findValidationError(flow.flow)).toBeUndefined();
});

test("dates that nobody chose go with the clock", async () => {
  const useBy = { type: "DurationDate", label: "Use by", duration: "=days * 86400" };
  const flow = open([labelWith("A", { pickUp, useBy, chosen: useBy }, { product: soup })], {
    products: [soup],
  });
  // The state has seconds, while `Date` takes milliseconds.
  const day = (id: string) =>
    new Date((flow.flow.inputs[id]!.value as DurationDateFields).current * 1000).getDate();
  expect(day("useBy")).toBe(14);
  // Enters the very same day again. Even so it counts as chosen by somebody, which is what keeps
  // it from being renewed.
  flow.enter("chosen", { ...(flow.flow.inputs.chosen?.value as DurationDateFields) });
  const before = flow.printed("pickUp");
  // Long enough to pass one midnight, but not two. The dates move with the action that follows, by
  // one day.
  await time.advance(15 * 3_600_000);
  flow.store.dispatch(renewDates());
  expect([day("useBy"), day("chosen")]).toEqual([15, 14]);
  expect(flow.printed("pickUp")).not.toBe(before);
});

test("going on leads through the inputs, and to the print where labels print by themselves", () => {
  // Sets the active input first, since the search for the next one starts there.
  const next = (flow: ReturnType<typeof open>, active: string, skipNonEmptyInputs = false) => {
    flow.store.dispatch(setActiveInputId(active));
    return findNextInput(flow.flow, { skipNonEmptyInputs });
  };
  const label = labelWith("A", { guest, weight });
  const usual = open([label], { printers: two });
  expect(next(usual, "guest")).toBe("weight");
  // After the last input it starts over, but leaves out the printer, which comes before `guest` in
  // the order.
  expect(next(usual, "quantity"), "past the printer").toBe("guest");

  const auto = open([label], { autoPrint: true });
  auto.enter("guest", "Ana");
  // `guest` is filled in and skipped, so the search comes back to the weight, which is still
  // empty.
  expect(next(auto, "weight", true)).toBe("weight");
  auto.enter("weight", "1");
  // With nothing left to fill in there is no next input, and this is the sign to print. Without
  // skipping, it goes round to `guest` again.
  expect(next(auto, "weight", true)).toBeUndefined();
  expect(next(auto, "weight")).toBe("guest");
});

test("what a label says of its product can be listed", () => {
  const label = labelWith("A", {
    guest,
    field: { type: "ProductField", product: "Shelf life" },
    text: { type: "Text", input: "=note10 & note2 & Guest" },
    price: { type: "Price", price: "=note2", unit: { value: "=unit" } },
  });
  // Names are given as formulas write them, with an underscore for the space. `Guest` is missing
  // since the label asks for it itself, `note2` is listed once though used twice, and it precedes
  // `note10` because the digits are compared as numbers.
  expect(parseProductVariables(label)).toEqual(["Shelf_life", "note2", "note10", "unit"]);
});
