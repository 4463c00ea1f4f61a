import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { MultiSelectDrawer, SectionalSelectDrawer, SingleSelectDrawer } from ".";
import { emptyPlace } from "../../testing/place";
import { PromisePortal } from "../portal/PromisePortal";

const options = ["Apples", "Green apples", "Pears"].map((label) => ({ value: label, label }));
const fruit = { title: "Fruit", selected: "Pears" };
const many = {
  title: "Fruit",
  items: options,
  idExtractor: ({ value }: { readonly value: string }) => value,
  labelExtractor: ({ label }: { readonly label: string }) => label,
};
const Many = MultiSelectDrawer<(typeof options)[number]>;

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
const choose = (name: string) => page.getByRole("radio", { name, exact: true }).click();
const tick = (name: string) => page.getByRole("checkbox", { name, exact: true }).click();
const close = () => press("Close");

const root = emptyPlace();
afterEach(() => void vi.restoreAllMocks());
beforeEach(async () => {
  await page.viewport(800, 600);
  document.body.style.cssText = "display: flex; height: 600px; margin: 0";
  root.render(
    <PromisePortal.Provider>
      <button type="button">Screen</button>
    </PromisePortal.Provider>,
  );
  await expect.element(page.getByRole("button")).toBeVisible();
});

test("answers with one value, found by parts of its name in any order and case", async () => {
  const answer = PromisePortal.showPortalAsync(SingleSelectDrawer<string>, {
    ...fruit,
    options,
    searchable: true,
  });
  await press("Search");
  await expect.element(page.getByRole("dialog", { name: fruit.title })).toBeVisible();
  await press("Close search");
  await expect.element(page.getByRole("button", { name: "Search" })).toHaveFocus();
  await userEvent.keyboard("{Enter}APPLE gr");
  await expect.element(page.getByRole("radio", { name: "Apples", exact: true })).not.toBeInTheDocument();
  await choose("Green apples");
  expect(await answer).toEqual({ cancelled: false, data: { value: "Green apples" } });
});

test("opens at what is chosen", async () => {
  const years = Array.from({ length: 150 }, (_, at) => `${1950 + at}`);
  const yearOptions = years.map((value) => ({ value, label: value }));
  PromisePortal.showPortal(SingleSelectDrawer<string>, {
    title: "Year",
    selected: "2050",
    options: yearOptions,
  });
  await expect.element(page.getByRole("radio", { name: "2050" })).toBeInViewport({ ratio: 1 });
  await expect.element(page.getByRole("radio", { name: "2051" })).toBeInViewport({ ratio: 1 });
});

test("answers with the value that it shows, whatever is pressed while it moves out", async () => {
  vi.spyOn(Element.prototype, "animate").mockImplementation(function (this: Element, frames) {
    const move = new Animation(new KeyframeEffect(this, frames, 60_000));
    move.play();
    return move;
  });
  const arrive = () => document.getAnimations().forEach((move) => move.finish());
  const answer = PromisePortal.showPortalAsync(SingleSelectDrawer<string>, { ...fruit, options });
  const apples = page.getByRole("radio", { name: "Apples", exact: true });
  await expect.element(apples).toBeInTheDocument();
  arrive();
  await apples.click();
  await page.getByRole("radio", { name: "Green apples" }).click({ force: true });
  await expect.element(apples).toBeChecked();
  arrive();
  expect(await answer).toEqual({ cancelled: false, data: { value: "Apples" } });
});

test("is cancelled when it is closed, by a press on the present choice too, or when the caller has heard of the new one", async () => {
  const sections = [{ title: "All", data: options }];
  for (const leave of [close, () => choose("Pears")]) {
    const closed = PromisePortal.showPortalAsync(SectionalSelectDrawer<string>, { ...fruit, sections });
    await leave();
    expect(await closed).toEqual({ cancelled: true });
  }

  const onChange = vi.fn<(choice: { readonly value: string }) => void>();
  const heard = PromisePortal.showPortalAsync(SingleSelectDrawer<string>, { ...fruit, options, onChange });
  await choose("Apples");
  expect(await heard).toEqual({ cancelled: true });
  expect(onChange.mock.calls).toEqual([[{ value: "Apples" }]]);
});

test("stays for further choices until it is done", async () => {
  const onChange = vi.fn<(choice: { readonly value: string }) => void>();
  const stays = { ...fruit, options, onChange, remainOpenOnChange: true };
  const answer = PromisePortal.showPortalAsync(SingleSelectDrawer<string>, stays);
  await choose("Apples");
  await choose("Green apples");
  await press("Done");
  expect(await answer).toEqual({ cancelled: false, data: { value: "Green apples" } });
  expect(onChange).toHaveBeenCalledTimes(2);
});

test("answers with all that is ticked, in its order, however it is closed", async () => {
  const answer = PromisePortal.showPortalAsync(Many, { ...many, selected: ["Pears"] });
  await tick("Green apples");
  await tick("Apples");
  await tick("Pears");
  await userEvent.keyboard("{Escape}");
  expect(await answer).toEqual({ cancelled: false, data: ["Green apples", "Apples"] });
});

test("with a button of its own only that answers", async () => {
  const withButton = { ...many, buttonText: "Save", requireSelection: true, enableClearSelection: true };
  const closed = PromisePortal.showPortalAsync(Many, { ...withButton, selected: ["Pears"] });
  await press("Clear selection");
  await expect.element(page.getByRole("button", { name: "Save" })).toBeDisabled();
  await close();
  expect(await closed).toEqual({ cancelled: true });

  const saved = PromisePortal.showPortalAsync(Many, withButton);
  await tick("Apples");
  await press("Save");
  expect(await saved).toEqual({ cancelled: false, data: ["Apples"] });
});
