/*
 * Drives the dialogs and the fading bar with clicks, keys and scrolling, and checks what their
 * owners get to hear. The callbacks are mocks that leave the open prop as it is, so a dialog stays
 * up after it has called its owner, and one test can go through several steps in a row. The order
 * of steps matters, as later ones build on the text and focus left by earlier ones.
 */
import { Activity, useState } from "react";
import { ScrollView, View } from "react-native";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { drawScreen } from "../../testing/screen";
import { DenialDialog } from "./DenialDialog";
import { FadingAppBarView } from "./FadingAppBarView";
import { FirstAvailabilityWarningDialog } from "./FirstAvailabilityWarningDialog";
import { RequestWidgetDialog } from "./RequestWidgetDialog";

/**
 * Matches the whole name, since a looser match would also accept buttons that merely contain it.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

test("a denial may have a reason, of which nothing is lost unasked", async () => {
  const [onSubmit, onClose] = [vi.fn().mockResolvedValue(true), vi.fn()];
  drawScreen(<DenialDialog open onSubmit={onSubmit} onClose={onClose} />);
  // Saved before anything is typed, which hands over undefined and not an empty string.
  await button("Save").click();
  const field = page.getByRole("textbox", { name: "Add reason for denying" });
  // One character over the limit: the 301st is dropped, and 300 reach onSubmit.
  await field.fill("x".repeat(301));
  await userEvent.keyboard("{Escape}");
  // Escape with text in the field asks first instead of closing, and going back keeps the text.
  await button("Keep editing").click();
  await button("Save").click();
  // The field empties after a successful save. Waiting for that keeps the next text from being
  // wiped.
  await expect.element(field).toHaveValue("");
  await field.fill("x");
  // Typed and then cleared gives an empty string, unlike a field that was never touched.
  await field.clear();
  await button("Save").click();
  expect(onSubmit.mock.calls).toEqual([[undefined], ["x".repeat(300)], [""]]);
  await userEvent.keyboard("{Escape}");
  // One call in all: the Escape on the empty field closes at once, while the earlier Escape and
  // the three saves closed nothing.
  expect(onClose).toHaveBeenCalledOnce();
});

test("the reason for a denial outlasts a lost connection, which takes its dialog off the screen", async () => {
  let setMode: (mode: "visible" | "hidden") => void = () => {};
  const Area = () => {
    const [mode, change] = useState<"visible" | "hidden">("visible");
    // Hands the setter out of the component, so that the test can switch the mode from outside. It
    // can be used once Area has been drawn.
    setMode = change;
    return (
      <Activity mode={mode}>
        <DenialDialog open onSubmit={vi.fn()} onClose={vi.fn()} />
      </Activity>
    );
  };
  drawScreen(<Area />);
  const field = page.getByRole("textbox", { name: "Add reason for denying" });
  await field.fill("Too few cooks");
  setMode("hidden");
  // A hidden Activity keeps the state of its children while their effects are undone. The dialog
  // has to be gone at this point, or the last check would prove nothing about its return.
  await expect.element(field).not.toBeInTheDocument();
  setMode("visible");
  await expect.element(field).toHaveValue("Too few cooks");
});

test("a request that is taken back keeps its dialog busy until the owner closes it", async () => {
  const [onSubmit, onCancel] = [vi.fn(), vi.fn()];
  const dialog = (open: boolean) => (
    <RequestWidgetDialog open={open} description="Cancel?" onSubmit={onSubmit} onCancel={onCancel} />
  );
  drawScreen(dialog(true));
  await button("Submit").click();
  await expect.element(page.getByRole("status", { name: "Loading" })).toBeVisible();
  // The owner never sets open to false here, so the dialog stays busy and offers no second Submit.
  await expect.element(button("Submit")).not.toBeInTheDocument();
  expect(onSubmit).toHaveBeenCalledOnce();
});

test("the title comes into the bar as the content scrolls, and the bar leads away", async () => {
  const leave = vi.fn();
  drawScreen(
    <FadingAppBarView
      title="Trade request"
      onLeftIconPress={leave}
      render={({ scrollProps }) => (
        <ScrollView {...scrollProps} testID="content">
          <View style={{ height: 5000 }} />
        </ScrollView>
      )}
    />,
  );
  const title = page.getByText("Trade request");
  const content = page.getByTestId("content");
  // Halfway at 44, and no more than 1 however far the content goes. The step back to 10 shows that
  // the title fades out again, and that it isn't visible yet after a short scroll.
  for (const [offset, opacity] of [
    [0, "0"],
    [44, "0.5"],
    [400, "1"],
    [10, "0"],
  ] as const) {
    await expect.element(content).toBeInTheDocument();
    content.element().scrollTop = offset;
    // Polled, because the opacity follows the scroll event and not the assignment itself.
    await expect.poll(() => getComputedStyle(title.element()).opacity).toBe(opacity);
  }
  await button("Go back").click();
  expect(leave).toHaveBeenCalledOnce();
});

test.each([
  { isManager: true, buttons: ["Discard", "Submit"], words: "Ben has been using" },
  { isManager: false, buttons: ["Ok, got it."], words: "Please discontinue using the Kevra Lite app" },
])("a first availability warns of what goes with it: $words", async ({ isManager, buttons, words }) => {
  // One shared list instead of two mocks, so that the order of the calls is checked too.
  const heard: string[] = [];
  drawScreen(
    <FirstAvailabilityWarningDialog
      open
      isManager={isManager}
      person={{ firstName: "Ben" }}
      onSubmit={() => heard.push("submit")}
      onClose={() => heard.push("close")}
    />,
    { answers: { supportArticles: [] } },
  );
  await expect.poll(() => document.body.textContent).toContain(words);
  for (const name of [...buttons, "More details."]) await button(name).click();
  await userEvent.keyboard("{Enter}");
  // Each click adds one entry, and so does Enter at the end. For a manager Discard comes first and
  // adds the leading "close"; others have a single button, which submits.
  expect(heard).toEqual([...(isManager ? ["close"] : []), "submit", "close", "close"]);
});
