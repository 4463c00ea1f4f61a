/*
 * Drives the products table through the whole labels screen, with `printProducts` replaced so that
 * nothing is printed and each test decides which rows count as printed. The tests follow entries
 * through new answers, a print, sign-outs and sign-ins. `open` draws the screen with two products
 * and one template, and `openProducts` goes from there to a table with that template chosen.
 * Changes by the company are made by altering `answers` and then calling `changeRows`.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { isAnythingUnsaved } from "../../../router";
import { updatePreferenceIn } from "../../../state/settings/deviceSettings";
import { driveClock } from "../../../testing/clock";
import { ben } from "../../../testing/people";
import { drawScreen } from "../../../testing/screen";
import Labels from "../Labels";
import { printProducts } from "./printProducts";

// Only the function is replaced. The module's other exports stay real, as the grid builds its
// column keys from the prefixes among them.
vi.mock("./printProducts", async (load) => ({ ...(await load<object>()), printProducts: vi.fn() }));

const time = driveClock();
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
/**
 * A cell is a button named after its row, column and value, such as "Soup, Quantity: 0". The
 * pattern leaves the value open, and the click turns the cell into a text box.
 */
const type = async (cell: string, text: string) => {
  await button(new RegExp(`^${cell}: `)).click();
  await page.getByRole("textbox", { name: cell }).fill(text);
};
/**
 * Without a selection there are two buttons of this name, one in the page's actions and one in the
 * empty state. `last` picks one of them, as a click needs a single match.
 */
const chooseLabels = async () => {
  await button("Choose labels").last().click();
  await page.getByRole("checkbox", { name: "Grab & go" }).click();
  await button("Close").click();
};
/**
 * Ids derive from the names, so a later answer with another origin changes the same products
 * instead of bringing new ones.
 */
const productsFrom = (origin: string, ...names: readonly string[]) =>
  names.map((name) => ({
    id: name,
    name,
    productVariables: [{ id: `${name}'s`, key: "origin", value: origin }],
  }));

const open = async () => {
  await page.viewport(1280, 800);
  const screen = drawScreen(<Labels />, {
    path: "/labels",
    answers: {
      labelCategories: [],
      printers: [{ id: "P1" }],
      products: productsFrom("Maine", "Pie", "Soup"),
      labelTemplates: [{ id: "T", parentId: "P", name: "Grab & go" }],
      labelOptionSets: [],
    },
  });
  const showOrigin = () =>
    screen.store.dispatch(updatePreferenceIn(["productsGrid", "columns"], [{ key: "origin" }]));
  const signOut = async () => {
    screen.signOut();
    await time.advance(0);
  };
  return { ...screen, signOut, showOrigin };
};
const openProducts = async () => {
  await button("Options for labels").click();
  await page.getByRole("menuitem", { name: "Products" }).click();
  await chooseLabels();
};

test("products are printed as often as each one needs, and a way back takes no numbers before that", async () => {
  // Reports each row as printed and then returns false, which the table takes as no failure.
  vi.mocked(printProducts).mockImplementation(async (rows, _known, _connection, _printing, onPrinted) => {
    rows.forEach(onPrinted);
    return false;
  });
  const { showOrigin, answers, changeRows } = await open();
  await openProducts();
  await button("Print").click();
  await expect.element(page.getByText("Enter how many labels each product needs.")).toBeVisible();
  expect(isAnythingUnsaved()).toBe(false);
  await type("Soup, Quantity", "12");
  showOrigin();
  await expect.element(button("origin")).toBeVisible();
  // The company edits the label, which then has another id.
  answers.labelTemplates = [{ id: "T2", parentId: "P", name: "Lunch" }];
  // Bread moves Soup from the second place to the third. The 12 must follow the product's id, not
  // its position.
  answers.products = productsFrom("Maine", "Bread", "Pie", "Soup");
  await changeRows();
  await expect.element(page.getByRole("row", { name: /Bread/ })).toBeVisible();
  await button("Choose labels").click();
  // The template's id went from T to T2, but both have the parent P. The choice holds on to P,
  // which is also what the print receives below.
  await expect.element(page.getByRole("checkbox", { name: "Lunch" })).toBeChecked();
  await button("Close").click();
  await button("Back button").click();
  await button("Keep editing").click();
  await button("Print").click();
  // Exactly one call is expected although Print was pressed twice: the first press found no
  // quantities and stopped at the message.
  await expect
    .poll(() => vi.mocked(printProducts).mock.calls.map(([rows]) => rows))
    .toMatchObject([[{ id: "Soup", labelTemplate: "P", quantity: 12 }]]);
  await expect.element(page.getByText("12", { exact: true })).not.toBeInTheDocument();
  // The printed row has lost its 12, so this time the way back asks nothing.
  await button("Back button").click();
  await expect.element(button("Options for labels")).toBeVisible();
});

test("changes are for one print and one person", async () => {
  let accept = (_name: string) => {};
  let end = () => {};
  // The print stays pending until `end` is called, and `accept` reports a single row as printed.
  // This lets the test change data and sign people out in the middle of a print.
  vi.mocked(printProducts).mockImplementation((rows, _known, _connection, _printing, onPrinted) => {
    accept = (name) => rows.filter(({ id }) => id === name).forEach(onPrinted);
    return new Promise((resolve) => void (end = () => resolve(false)));
  });
  const { showOrigin, answers, changeRows, signIn, signOut } = await open();
  showOrigin();
  await openProducts();
  await type("Pie, origin", "Ana's farm");
  // She goes on with what she has begun without a sign-in.
  signIn();
  // First nobody signs in, then another person does. Both must find a table with the company's
  // origin, while hers waits until she is back.
  for (const other of [undefined, ben]) {
    await signOut();
    if (other) signIn(other);
    await openProducts();
    await expect.element(button("Pie, origin: Maine")).toBeVisible();
    await button("Back button").click();
    if (other) await signOut();
    signIn();
    await button("Continue").click();
    await expect.element(button("Pie, origin: Ana's farm")).toBeVisible();
  }

  await type("Soup, origin", "Ana's garden");
  await type("Soup, Quantity", "1");
  await type("Pie, Quantity", "2");
  // The table is drawn anew with the changes in it.
  await button("origin").click();
  await button("Print").click();
  answers.products = productsFrom("Vermont", "Pie", "Soup");
  await changeRows();
  // Only Pie counts as printed, so it shows the new origin and a quantity of 0. Soup is still to
  // be printed and keeps what was entered, although its origin has changed underneath as well.
  accept("Pie");
  await expect.element(button("Pie, origin: Vermont")).toBeVisible();
  await expect.element(button("Pie, Quantity: 0")).toBeVisible();
  await expect.element(button("Soup, origin: Ana's garden")).toBeVisible();

  await signOut();
  await expect.element(button("Options for labels")).toBeVisible();
  // The table is out of sight by now, but `print` holds on to its grid and can still drop Soup's
  // entries. With the last of them gone, nothing is left waiting.
  accept("Soup");
  end();
  await expect.poll(isAnythingUnsaved).toBe(false);

  signIn();
  await openProducts();
  await signOut();
  await expect.element(button("Options for labels")).toBeVisible();
});

test("a table that was begun without a sign-in stays when somebody is back for whom another one waits", async () => {
  const { signIn, signOut } = await open();
  signIn();
  await openProducts();
  await type("Pie, Quantity", "1");
  await signOut();
  await openProducts();
  await type("Soup, Quantity", "7");
  // The first table, with Pie, is offered to her. Going on with it would leave the one on the
  // screen, so the 7 is asked about first, and keeping it stays there.
  signIn();
  await button("Continue").click();
  await button("Keep editing").click();
  await expect.element(button("Soup, Quantity: 7")).toBeVisible();

  // Both wait for her now.
  await signOut();
  signIn();
  await button("Continue").click();
  await expect.element(button("Pie, Quantity: 1")).toBeVisible();
  await button("Continue").click();
  await button("Discard").click();
  await expect.element(button("Soup, Quantity: 7")).toBeVisible();
  // Deselects the only template, which would remove the table. Keeping the entries must also keep
  // the template.
  await button("Choose labels").click();
  await page.getByRole("checkbox", { name: "Grab & go" }).click();
  await button("Close").click();
  await button("Keep editing").click();
  await expect.element(button("Soup, Quantity: 7")).toBeVisible();
});

test("nothing is printed over what the company has changed meanwhile", async () => {
  // Clears the calls and the behaviour left by earlier tests. This print succeeds without
  // reporting any row as printed, so entries stay in the table.
  vi.mocked(printProducts).mockReset().mockResolvedValue(false);
  const { showOrigin, answers, changeRows } = await open();
  showOrigin();
  await openProducts();
  await type("Pie, origin", "Ana's farm");
  await type("Pie, Quantity", "1");
  await type("Soup, Quantity", "2");
  // Opens the cell without typing. As nothing was entered in it, the text box has to take over the
  // company's new origin.
  await button("Soup, origin: Maine").click();
  answers.products = productsFrom("Maine, Vermont", "Pie", "Soup");
  await changeRows();
  await expect.element(page.getByRole("textbox", { name: "Soup, origin" })).toHaveValue("Maine, Vermont");
  const printed = () => vi.mocked(printProducts).mock.lastCall?.[0].map(({ id, quantity }) => [id, quantity]);
  await button("Print").click();
  await expect.element(page.getByText(/^Somebody else has changed this meanwhile/)).toBeVisible();
  await expect.poll(printed).toEqual([["Soup", 2]]);
  await expect.element(button("Pie, origin: Maine, Vermont")).toBeVisible();
  // Pie now starts from the current origin and is no longer held back. Soup is printed again
  // because its row was never reported as printed.
  await button("Print").click();
  await expect.poll(printed).toEqual([
    ["Pie", 1],
    ["Soup", 2],
  ]);
});
