/*
 * Drives the print-time flow in a browser by taps, keys and fills, and checks what it hands over
 * to be printed. A test builds its label with labelWith and gives it to open, which draws Opener,
 * whose effect starts openAtPrintTime. The screen is then read through button, field and picture,
 * and the latest print request through inputOf. The printing module is mocked, and its two mocks
 * are shared by the tests, so beforeEach sets them back. Time runs on a driven clock that begins
 * on the morning of March 11, 2026, which makes exact dates and hours possible.
 */
import { useEffect } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { usePromisePortal } from "../../components";
import { toGlobalId } from "../../core/globalId";
import { dbManager } from "../../database";
import { setFeatureToggle } from "../../state/featureToggles";
import { driveClock, MORNING } from "../../testing/clock";
import { findFlaws } from "../../testing/findFlaws";
import { type Items, labelWith } from "../../testing/labels";
import { ana, ben } from "../../testing/people";
import { separatePresses } from "../../testing/presses";
import { drawScreen } from "../../testing/screen";
import { createLabelPrinting, type LabelPrinting } from "../printing/labelPrinting";
import type { Label, PrintRequest } from "../printing/PrintRequest";
import { openAtPrintTime } from "./openAtPrintTime";

// Vitest lifts this call above the imports, so openAtPrintTime already gets the mock. For that
// reason the factory can't use the constants declared below, and beforeEach fills in the return
// value later.
vi.mock("../printing/labelPrinting", () => ({ createLabelPrinting: vi.fn() }));

separatePresses();
const time = driveClock();
const printLabels = vi.fn<(request: PrintRequest) => Promise<boolean>>();
const fetchLabelDetails = vi.fn<LabelPrinting["fetchLabelDetails"]>();

interface OpenerProps {
  readonly label: Label | readonly Label[];
  readonly autoPrintOnAptCompleted?: boolean;
}

const Opener = ({ label, autoPrintOnAptCompleted }: OpenerProps) => {
  const { showPortalAsync } = usePromisePortal();
  // The flow is started again whenever one of these values gets a new identity. The label
  // therefore has to be made outside of this component, once per test, and not while it renders.
  useEffect(() => {
    // Two taps open the flow only once.
    for (const _ of [1, 2]) void openAtPrintTime(showPortalAsync, { label, autoPrintOnAptCompleted });
  }, [showPortalAsync, label, autoPrintOnAptCompleted]);
  return null;
};

/**
 * updateTimestamp counts in seconds, so 7200 less than the morning is two hours, shown in the
 * product list as "2h ago". Both products contain "milk", so that word alone can't tell them apart
 * in a search.
 */
const products = ["Soup", "Pie"].map((name) => ({
  id: toGlobalId("Product", name),
  name,
  updateTimestamp: MORNING / 1000 - 7200,
  productVariables: [
    { id: name, key: "allergens", value: `${name}: milk` },
    { id: `number of ${name}`, key: "id", value: "4711" },
  ],
}));
/**
 * Egg is inactive, so the flow must not offer it, while Milk and Soy can be chosen.
 */
const labelOptionSet = {
  id: "set",
  isActive: true,
  options: ["Milk", "Egg", "Soy"].map((value) => ({
    id: value,
    name: null,
    value,
    isActive: value !== "Egg",
  })),
};

beforeEach(async () => {
  await page.viewport(1280, 800);
  // The reset also drops answers that an earlier test has queued with a "Once" call and not used
  // up. By default a print is accepted.
  printLabels.mockReset().mockResolvedValue(true);
  const unused = vi.fn();
  // Gives back the very label it was asked about, so a print finds nothing changed unless a test
  // sets another answer.
  fetchLabelDetails.mockReset().mockImplementation(async (found) => found as Label);
  vi.mocked(createLabelPrinting).mockReturnValue({
    printLabels,
    authenticateLabelAction: unused,
    fetchLabelDetails,
  });
});

/**
 * Without a list of ids all products are found. An empty list finds none, since includes then
 * gives false, and ?? replaces only null and undefined.
 */
const findProducts = ({ filter }: { readonly filter?: { readonly productIds?: readonly string[] } }) =>
  products.filter(({ id }) => filter?.productIds?.includes(id) ?? true);

/**
 * The answers object is new at each call, so a test can replace its products or options without
 * touching the other tests.
 */
const open = (label: OpenerProps["label"], more?: Omit<OpenerProps, "label">) =>
  drawScreen(<Opener label={label} {...more} />, { answers: { products: findProducts, labelOptionSet } });
/**
 * The name must match exactly, because a short key name such as "A" or "1" would otherwise be
 * found within longer names as well.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });
const field = (name: string) => page.getByRole("textbox", { name });
/**
 * The clicks wait for one another, so the names are pressed in the order given.
 */
const press = async (...names: readonly string[]) => {
  for (const name of names) await button(name).click();
};
const getMarked = () => getSelection()?.toString();
/**
 * Matches the format "H", which has no leading zero. The sum doesn't wrap at midnight, so the
 * hours must stay within the same day.
 */
const hourAfter = (hours: number) => String(new Date(MORNING).getHours() + hours);
/** The drawn label. It follows the inputs after a pause. */
const picture = async () => {
  // One second on the driven clock outlasts the pause. Without a picture the result is undefined,
  // which is why tests poll until it is truthy.
  await time.advance(1000);
  return page.getByRole("img", { name: "Print Preview Label" }).query()?.querySelector("img")?.src;
};
/**
 * Looks at the first label of the latest request. Before any print it gives undefined, so it can
 * be polled right after Print is pressed.
 */
const inputOf = (id: string) => {
  const vars = printLabels.mock.lastCall?.[0].labels[0]?.template.templateVars as Items | undefined;
  return vars?.[id]?.input;
};

test("a weight and a number of copies are entered by touch and by keyboard, and printed", async () => {
  const { place, store } = open(
    labelWith({ weight: { type: "WeightInput", label: "Weight", defaultUnit: "lb" } }),
  );
  store.dispatch(setFeatureToggle("MOBILE_LABELS_PRINT_DOES_NOT_EXIT", true));
  // Traced key by key: 12, then 1 after backspace, then "1.", where the second point is ignored,
  // and at last 1.5.
  await press("1", "2", "backspace", ".", ".", "5");
  await expect.element(field("Weight")).toHaveValue("1.5");
  // The letter is dropped and the 7 is added, which makes 1.57. Enter then moves on to the number
  // of copies.
  await userEvent.keyboard("x7{Enter}");
  await expect.element(field("Weight")).toHaveValue("1.57");
  await expect.element(field("Quantity")).toHaveFocus();
  await userEvent.keyboard("2");
  // The 2 typed before has replaced the number that stood there. Two zeros make 200, and the 9 is
  // dropped, since there is no room for a fourth digit.
  await press("0", "0", "9");
  await expect.element(field("Quantity")).toHaveValue("200");
  await expect.element(button(".")).not.toBeInTheDocument();
  expect(await findFlaws(place.ownerDocument.body)).toEqual([]);
  // Keeps the first print pending while Print is tapped again. A single request in the list of
  // calls then shows that the second tap started nothing.
  const accepted = Promise.withResolvers<boolean>();
  printLabels.mockReturnValueOnce(accepted.promise);
  await press("Print", "Print");
  await expect.poll(() => printLabels.mock.calls).toMatchObject([[{ count: 200, source: "AT_PRINT_TIME" }]]);
  expect(inputOf("weight")).toBe("1.57");
  accepted.resolve(true);

  await press("clear");
  await expect.element(button("Print")).toBeDisabled();
  for (const unclear of ["1,5", "3-4", "-5"]) {
    await field("Quantity").fill(unclear);
    await press("Print");
    await expect.element(page.getByRole("alert")).toHaveTextContent("Whole numbers only");
    await expect.element(field("Quantity")).toHaveFocus();
    // One step back and one forward must end in the same field, so the message doesn't disturb the
    // order of the focus.
    await userEvent.tab({ shift: true });
    await userEvent.tab();
    await expect.element(field("Quantity")).toHaveFocus();
    // A wide digit, as some keyboards for East Asian scripts write it, counts as a plain 2.
    // Entering it also takes the message away.
    await field("Quantity").fill("２");
    await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  }
  // Four digits are refused as a whole and not cut to 100, so the 2 from before stays.
  await field("Quantity").fill("1000");
  await expect.element(field("Quantity")).toHaveValue("2");
  // With the toggle off, the flow closes after an accepted print, which the missing Print button
  // shows below.
  store.dispatch(setFeatureToggle("MOBILE_LABELS_PRINT_DOES_NOT_EXIT", false));
  await press("clear", "1", "Print");
  await expect.element(button("Print")).not.toBeInTheDocument();
});

test("labels that print by themselves begin anew each time: with no weight, and with the dates of then", async () => {
  const weight = { type: "WeightInput", label: "Weight", useScale: true };
  const packed = { type: "DateTimeInput", label: "Packed", format: "H" };
  open(labelWith({ weight, packed }), { autoPrintOnAptCompleted: true });
  // Both inputs can be read in two ways. The comma in "1,250" may group thousands or begin the
  // decimals, so the message offers 1250 and 1.25 and nothing is guessed.
  for (const [typed, text] of [
    ["3-4", "Not clear. Type 34 or 3.4."],
    ["1,250", "Not clear. Type 1250 or 1.25."],
  ] as const) {
    await field("Weight").fill(typed);
    await press("Print");
    await expect.element(page.getByRole("alert")).toHaveTextContent(text);
  }
  await press("clear", "5", "Print");
  // The empty field shows that the first print is done, so its request can be read without
  // polling.
  await expect.element(field("Weight")).toHaveValue("");
  expect([inputOf("weight"), inputOf("packed")]).toEqual(["5", hourAfter(0)]);
  // Three hours in milliseconds. The packing time must follow the clock, because the second print
  // is filled in anew and doesn't keep the hour of the first.
  await time.advance(3 * 3_600_000);
  await press("7", "Print");
  await expect.poll(() => [inputOf("weight"), inputOf("packed")]).toEqual(["7", hourAfter(3)]);
});

test("whoever comes back to a time goes on from the one that they have chosen", async () => {
  const pickUp = { type: "DateTimeInput", label: "Pick up", format: "H" };
  open(labelWith({ pickUp, portions: { type: "NumberInput", label: "Portions" } }));
  // The name of the row goes on after its label, so it is matched by its beginning.
  const row = page.getByRole("button", { name: /^Pick up/ });
  await row.click();
  await press("Hour: later", "Hour: later");
  await field("Portions").fill("4");
  // The row was left for Portions with its hour moved on by two. If coming back started from the
  // present time again, the change of the minute would print the current hour instead of the one
  // two hours later.
  await row.click();
  await press("Minute: later", "Print");
  await expect.poll(() => inputOf("pickUp")).toBe(hourAfter(2));
});

test("a label that was changed or withdrawn since it was opened is not printed any more", async () => {
  const weight = { type: "WeightInput", label: "Weight", useScale: true };
  const label = { ...labelWith({ weight }, { cache: 1 }), product: products[0] };
  const { answers } = open(label, { autoPrintOnAptCompleted: true });
  // The layout that a print has stored is no change.
  fetchLabelDetails.mockResolvedValue({ ...label, templateVars: { cache: 2 } });
  await press("5", "Print");
  await expect.element(field("Weight")).toHaveValue("");
  // The two queued answers are used up in order: the print after 6 finds other allergens, and the
  // one after 7 gets the rejection. Both must lead to the same refusal. Later prints fall back to
  // the answer with cache 2.
  fetchLabelDetails.mockResolvedValueOnce({
    ...label,
    templateVars: { fields: { text: { allergens: "Milk" } } },
  });
  fetchLabelDetails.mockRejectedValueOnce(new Error("It was withdrawn"));
  const refusal = page.getByText("This label has changed. Close it to see how it is now.");
  for (const digit of ["6", "7"]) {
    await press(digit, "Print");
    await expect.element(refusal).toBeVisible();
  }
  expect(printLabels).toHaveBeenCalledOnce();
  // The company has undone its change.
  await press("Print");
  await expect.poll(() => printLabels.mock.calls).toHaveLength(2);
  await expect.element(refusal).not.toBeInTheDocument();

  const [soup] = products;
  // Now the label is the same, but the product that it was opened with has other allergens. That
  // counts as a change too, so the number of prints stays at two.
  answers.products = [
    { ...soup, productVariables: [{ id: "Soup", key: "allergens", value: "Soup: peanuts" }] },
  ];
  await press("8", "Print");
  await expect.element(refusal).toBeVisible();
  expect(printLabels).toHaveBeenCalledTimes(2);
});

test("a label that is left open over night has the dates of the new day, as it is shown", async () => {
  // The duration is in seconds, so this is three days. It stays "3 days" over midnight, while the
  // day that it leads to moves on by one.
  const useBy = { type: "DurationDate", label: "Use by", duration: 3 * 86_400 };
  const made = { type: "Date", tag: "made", format: "dddd" };
  open(labelWith({ useBy, made }, { fields: { duration: { made: { value: 0 } } } }));
  await expect.element(page.getByText("3 days")).toBeVisible();
  await expect.poll(picture).toBeTruthy();
  const before = await picture();
  // Ten seconds before midnight, so the 20 seconds that follow end at 00:00:10 on March 12. The
  // weekday of "made" changes with that, and so does the picture.
  time.set(new Date(2026, 2, 11, 23, 59, 50).getTime());
  await time.advance(20_000);
  await expect.poll(picture).not.toBe(before);
  await expect.element(page.getByText("3 days")).toBeVisible();
  await press("Print");
  // Three days after March 12, at the start of the day and in seconds. Counted from the day of
  // opening it would be March 14.
  await expect.poll(() => inputOf("useBy")).toBe(new Date(2026, 2, 15).getTime() / 1000);
});

test("on a phone that lies on its side, the active row and all keys are in sight, which stay for the next number", async () => {
  await page.viewport(844, 390);
  const rows = ["One", "Two", "Three", "Four"].map(
    (label) => [label, { type: "NumberInput", label }] as const,
  );
  const options = { type: "MultiSelectInput", label: "Contains", optionListId: "set" };
  open(labelWith({ options, ...Object.fromEntries(rows) }));
  await expect.element(page.getByRole("checkbox", { name: "Soy" })).toBeInViewport({ ratio: 1 });
  await field("One").click();
  await expect.element(field("One")).toBeInViewport({ ratio: 1 });
  // The element itself is kept and compared at the end. Another element with the same name would
  // mean that the keys were built anew on the way from row to row.
  const key = button("0").element();
  // A second tap that follows at once skips no input.
  await button("return").dblClick();
  await expect.element(field("Two")).toHaveFocus();
  await press("return");
  await expect.element(field("Three")).toHaveFocus();
  await expect.element(field("Three")).toBeInViewport({ ratio: 1 });
  await expect.element(button("0")).toBeInViewport({ ratio: 1 });
  expect(button("0").element()).toBe(key);
});

test("what keeps a label from being printed is said clear of the keys, until something is entered", async () => {
  await page.viewport(390, 844);
  const { template, ...label } = labelWith({ weight: { type: "WeightInput", label: "Weight" } });
  // The weight must be above zero, so the empty field breaks the rule, and so does an entered 0.
  const least = { operator: ">", operands: ["weight", 0], message: "Weigh it first" };
  const templateVars = { ...(template.templateVars as object), validationRules: [least] };
  open({ ...label, template: { ...template, templateVars } });
  const reason = page.getByRole("alert");
  // A message lying over one of these keys would keep the click from reaching it. The 0 and the
  // point don't satisfy the rule either, so the message goes because something is entered and not
  // because the weight is right.
  for (const key of ["2", "5", "8", "0", "."]) {
    await press("Print");
    await expect.element(reason).toHaveTextContent("Weigh it first");
    await press(key);
    await expect.element(reason).not.toBeInTheDocument();
    await press("clear");
  }
  expect(printLabels).not.toHaveBeenCalled();
});

test("a number that is marked gives way to the next key on the screen, also to its own last digit", async () => {
  open(labelWith({ guest: { type: "TextInput", label: "Guest" } }));
  // Leaves the number and comes back, which marks it whole. The wait matters, since a key pressed
  // before the number is marked would be added to it.
  const comeBack = async () => {
    await field("Guest").click();
    await field("Quantity").click();
    await expect.poll(getMarked).toBe(field("Quantity").element().getAttribute("value"));
  };
  // The number carries over from case to case. In the second, the marked 3 gives way to a new 3,
  // and the 2 makes 32. In the third, backspace clears the marked 32 at once, so the result is 1
  // and not 31.
  for (const [keys, number] of [
    [["3"], "3"],
    [["3", "2"], "32"],
    [["backspace", "1"], "1"],
  ] as const) {
    await comeBack();
    await press(...keys);
    await expect.element(field("Quantity")).toHaveValue(number);
  }
  await comeBack();
  // Another tap puts the cursor there.
  await field("Quantity").click();
  await expect.poll(getMarked).toBe("");
  await press("2");
  await expect.element(field("Quantity")).toHaveValue("12");
});

test.each([
  ["a keyboard", () => userEvent.keyboard("5")],
  ["the screen", () => press("5")],
])("whoever thinks better of an unusual number types the right one at once, on %s", async (_, type) => {
  open(labelWith({ guest: { type: "TextInput", label: "Guest" } }));
  // 500 copies are above the usual 50, so Print leads to the question that is cancelled below.
  const usual = { labelsPrintConfirmation: 1, labelsPrintConfirmationQuantity: 50 };
  const settings = dbManager.connections.read.getRepository("CompanyGlobalSettings");
  vi.spyOn(settings, "find").mockResolvedValue([usual] as never);
  await field("Quantity").fill("500");
  await press("Print", "Cancel print");
  await expect.element(field("Quantity")).toHaveFocus();
  await expect.poll(getMarked).toBe("500");
  // The 500 is still marked, so the 5 replaces it. Added to the end it would be a fourth digit.
  await type();
  await expect.element(field("Quantity")).toHaveValue("5");
  // Its name takes the focus too.
  await page.getByText("Quantity", { exact: true }).click();
  await expect.element(field("Quantity")).toHaveFocus();
});

test("labels that are as large as the paper wait until somebody has chosen one", async () => {
  const { template, ...label } = labelWith({ guest: { type: "TextInput", label: "Guest" } });
  // A size of -1 by -1 stands for a label that takes the size of the paper, so the flow can't
  // begin before a size is chosen.
  open({ ...label, template: { ...template, width: -1, height: -1 } });
  await expect.element(page.getByText("No utility label size selected")).toBeVisible();
  await press("Ok");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("on a phone the keyboard of the flow writes words, and the options say what is offered", async () => {
  await page.viewport(390, 844);
  const options = {
    type: "MultiSelectInput",
    label: "Contains",
    optionListId: "set",
    applyMax: true,
    maxSelections: 1,
  };
  const { store, answers } = open(labelWith({ guest: { type: "TextInput", label: "Guest" }, options }));
  // After the capital A the keys turn to small letters by themselves. "alt" brings the digits,
  // backspace removes the 2, and return moves on to the options.
  await press("A", "n", "a", "space", "alt", "2", "backspace", "7", "return");
  await expect.element(field("Guest")).toHaveValue("Ana 7");
  await expect.element(page.getByRole("group", { name: "Contains" })).toHaveFocus();
  await page.getByRole("checkbox", { name: "Soy" }).click();
  // One selection is the most allowed, so choosing Soy locks Milk.
  await expect.element(page.getByRole("checkbox", { name: "Milk" })).toBeDisabled();
  await expect.element(page.getByRole("checkbox", { name: "Egg" })).not.toBeInTheDocument();
  await press("Preview");
  await expect.poll(picture).toBeTruthy();
  await userEvent.keyboard("{Escape}");
  // Together with Escape above, these are three ways back from the preview to the inputs.
  await press("Preview", "Go back", "Preview", "Edit");
  // Words that were typed and not printed yet are dropped only after a question.
  await press("Close", "Keep editing");
  await expect.element(field("Guest")).toHaveValue("Ana 7");
  store.dispatch(setFeatureToggle("MOBILE_LABELS_PRINT_DOES_NOT_EXIT", true));
  await press("Print");
  await expect.poll(() => inputOf("options")).toEqual(["Soy"]);
  // The company has withdrawn it.
  answers.labelOptionSet = { ...labelOptionSet, options: labelOptionSet.options.slice(0, 2) };
  await press("Print");
  await expect
    .element(page.getByText("This label has changed. Close it to see how it is now."))
    .toBeVisible();
  // The words have been printed by now, so closing asks nothing this time.
  await press("Close");
  await expect.element(field("Guest")).not.toBeInTheDocument();
});

test.each([
  { options: 9, numbers: 0 },
  { options: 3, numbers: 5 },
])("%o are all in sight, since there is room for them", async ({ options, numbers }) => {
  const contains = { type: "MultiSelectInput", label: "Contains", optionListId: "set" };
  const rows = Array.from(
    { length: numbers },
    (_, row) => [`n${row}`, { type: "NumberInput", label: `No. ${row}` }] as const,
  );
  const { answers } = open(labelWith({ contains, ...Object.fromEntries(rows) }));
  // The ids end at 8 at the latest. With two digits, "Nut 1" would also be found in "Nut 10",
  // since the names aren't matched exactly.
  const offered = Array.from({ length: options }, (_, id) => ({
    ...labelOptionSet.options[0],
    id: `${id}`,
    value: `Nut ${id}`,
  }));
  answers.labelOptionSet = { ...labelOptionSet, options: offered };
  for (const [width, height] of [
    [1280, 800],
    [800, 1280],
    [390, 844],
  ] as const) {
    await page.viewport(width, height);
    for (const { value } of offered)
      await expect.element(page.getByRole("checkbox", { name: value })).toBeInViewport({ ratio: 1 });
    await expect.element(field("Quantity")).toBeInViewport({ ratio: 1 });
  }
});

test("beside what is entered for a batch stands which labels get it", async () => {
  const items = { pickUp: { type: "DateTimeInput", label: "Pick up" } };
  open([
    { ...labelWith({}), id: "salad" },
    { ...labelWith(items), id: "soup", name: "Soup" },
    { ...labelWith(items), id: "pie", name: "Pie" },
  ]);
  // The salad has no such input and isn't named. No space stands before "Soup" because the text of
  // neighbouring elements is joined without one.
  await expect.element(page.getByRole("button", { name: /^Pick up/ })).toMatchTextContent(/AMSoup, Pie$/);
});

test("the preview names whoever is signed in by now", async () => {
  const guest = { type: "TextInput", label: "Guest" };
  const { signIn } = open(labelWith({ guest, who: { type: "Employee" } }));
  signIn(ana);
  await expect.element(field("Guest")).toBeVisible();
  await expect.poll(picture).toBeTruthy();
  const anas = await picture();
  signIn(ben);
  // A picture that is missing for a moment doesn't count as a changed one, hence the first
  // condition.
  await expect.poll(picture).toSatisfy((bens) => bens && bens !== anas);
});

test("the template says how far a day may be moved", async () => {
  const useBy = { type: "DurationDate", label: "Use by", duration: 3 * 86_400 };
  open(
    labelWith({
      useBy: { ...useBy, atPrintTimeAdjustments: "reductionsOnly" },
      fixed: { ...useBy, label: "Fixed" },
    }),
  );
  await expect.element(page.getByText("3 days")).toBeVisible();
  await press("One day more");
  await expect.element(page.getByText("Cannot select a date beyond 3 days")).toBeVisible();
  // The day lies beyond the limit. With force the click doesn't wait for the button to be enabled,
  // so the flow gets the tap and can give its reason.
  await button("Monday, March 16, 2026").click({ force: true });
  await expect.element(page.getByText("Choose a day from Mar 11, 2026 to Mar 14, 2026.")).toBeVisible();
  await press("One day less", "Edit days");
  const days = field("Days");
  await days.fill("999999999");
  await press("Save");
  await expect.element(page.getByRole("alert")).toHaveTextContent("Cannot select a date beyond 3 days");
  await days.fill("");
  await userEvent.keyboard("1.5");
  await press("Save");
  await expect.element(page.getByRole("alert")).toHaveTextContent("Whole numbers only");
  await days.fill("1");
  await press("Save");
  await expect.element(page.getByText("1 day", { exact: true })).toBeVisible();

  await page.getByText("Fixed").click();
  await press("One day less");
  await expect.element(page.getByText("Template settings prohibit editing days.")).toBeVisible();
  await press("Print");
  // "Use by" was cut to one day after March 11, which is the 12th. "Fixed" kept its three days,
  // which is the 14th, two days later.
  const tomorrow = new Date(2026, 2, 12).getTime() / 1000;
  await expect.poll(() => [inputOf("useBy"), inputOf("fixed")]).toEqual([tomorrow, tomorrow + 2 * 86_400]);
});

test("people choose what a label is for, and may change what it says", async () => {
  const asks = { determineProductAtPrintTime: true, allowAtPrintTimeProductEdits: true };
  open(labelWith({ allergens: { type: "ProductField", product: "allergens" } }, asks));
  await press("Print");
  await expect.element(page.getByText("Please select a product")).toBeVisible();
  await press("Select product");
  await expect.element(page.getByText("2h ago").first()).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await press("Select product");
  // The search also finds words in columns that aren't shown.
  await page.getByRole("searchbox").fill("pie milk");
  await expect.element(button("Soup")).not.toBeInTheDocument();
  await press("Pie", "Edit product");
  await expect.element(field("allergens")).toHaveValue("Pie: milk");
  // Backspace takes the last letter of "Pie: milk". The second press of "Edit product" closes the
  // field, and the shortened text must still reach the print.
  await press("backspace", "Edit product");
  await expect.element(field("allergens")).not.toBeInTheDocument();
  await press("Print");
  await expect.poll(() => printLabels.mock.lastCall?.[0].renderContext?.get("allergens")).toBe("Pie: mil");
});
