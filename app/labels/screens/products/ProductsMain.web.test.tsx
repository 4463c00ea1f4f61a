import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { isAnythingUnsaved } from "../../../router";
import { updatePreferenceIn } from "../../../state/settings/deviceSettings";
import { drawScreen } from "../../../testing/screen";
import Labels from "../Labels";
import { printProducts } from "./printProducts";

vi.mock("./printProducts", async (load) => ({ ...(await load<object>()), printProducts: vi.fn() }));

const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });

test("products are printed as often as each one needs, and a way back takes no numbers before that", async () => {
  await page.viewport(1280, 800);
  vi.mocked(printProducts).mockImplementation(async (rows, _known, _connection, _printing, onPrinted) => {
    rows.forEach(onPrinted);
    return false;
  });
  const { store, answers, changeRows } = drawScreen(<Labels />, {
    path: "/labels",
    answers: {
      labelCategories: [],
      printers: [{ id: "P1" }],
      products: ["Pie", "Soup"].map((name) => ({ id: name, name, productVariables: [] })),
      labelTemplates: [{ id: "T", parentId: "P", name: "Grab & go" }],
      labelOptionSets: [],
    },
  });
  await button("Options for labels").click();
  await page.getByRole("menuitem", { name: "Products" }).click();
  await button("Choose labels").last().click();
  await page.getByRole("checkbox", { name: "Grab & go" }).click();
  await button("Close").click();
  await button("Print").click();
  await expect.element(page.getByText("Enter how many labels each product needs.")).toBeVisible();
  expect(isAnythingUnsaved()).toBe(false);
  await page.getByRole("row", { name: /Soup/ }).getByRole("button").last().click();
  await userEvent.keyboard("12");
  store.dispatch(updatePreferenceIn(["productsGrid", "columns"], [{ key: "origin" }]));
  await expect.element(button("origin")).toBeVisible();
  // The company edits the label, which then has another id.
  answers.labelTemplates = [{ id: "T2", parentId: "P", name: "Lunch" }];
  answers.products = ["Bread", "Pie", "Soup"].map((name) => ({ id: name, name, productVariables: [] }));
  await changeRows();
  await expect.element(page.getByRole("row", { name: /Bread/ })).toBeVisible();
  await button("Choose labels").click();
  await expect.element(page.getByRole("checkbox", { name: "Lunch" })).toBeChecked();
  await button("Close").click();
  await button("Back button").click();
  await button("Keep editing").click();
  await button("Print").click();
  await expect
    .poll(() => vi.mocked(printProducts).mock.calls.map(([rows]) => rows))
    .toMatchObject([[{ id: "Soup", labelTemplate: "P", quantity: 12 }]]);
  await expect.element(page.getByText("12", { exact: true })).not.toBeInTheDocument();
  await button("Back button").click();
  await expect.element(button("Options for labels")).toBeVisible();
});
