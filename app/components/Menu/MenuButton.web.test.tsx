/*
 * Runs the menus in a real browser page: choosing and dismissing in both types of MenuButton, use
 * by keyboard, and the scroll position at opening. The shared mocks count what was chosen and how
 * often a menu closed.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { ContextMenu, MenuButton } from ".";
import { emptyPlace } from "../../testing/place";
import { DialogBox } from "../DialogBox";
import type { PopupProps } from "../portal/host";
import { PromisePortal } from "../portal/PromisePortal";

const Question = ({ cancel }: PopupProps) => (
  <DialogBox title="Remove it?" close={cancel}>
    {null}
  </DialogBox>
);

const edit = vi.fn<() => void>();
const onClose = vi.fn<() => void>();
/**
 * The disabled entry stands between the other two, so the keyboard test has to get past it. The
 * last one opens a dialog from within the menu.
 */
const options = [
  { text: "Edit", onPress: edit },
  { text: "Assign", disabled: true },
  { text: "Remove", onPress: () => PromisePortal.showPortal(Question) },
];
const button = page.getByRole("button", { name: "Open menu" });
const root = emptyPlace();

// The mocks outlive a test, and the expected counts of 1 and 2 hold only if each test starts from
// zero.
beforeEach(() => {
  vi.clearAllMocks();
});

test.each(["CONTEXT_MENU", "BOTTOM_SHEET"] as const)(
  "does what is chosen and closes, as a %s",
  async (type) => {
    root.render(
      <PromisePortal.Provider>
        <MenuButton type={type} options={options} onClose={onClose} />
      </PromisePortal.Provider>,
    );
    await button.click();
    await page.getByText("Edit").click();
    // Polled, because a bottom sheet reports its end through a promise, later than the click.
    await expect.poll(() => onClose.mock.calls.length).toBe(1);
    expect(edit).toHaveBeenCalledOnce();
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

    // The second round closes the menu without a choice: onClose is called again, while edit stays
    // at one call.
    await button.click();
    // Its middle may lie behind the menu.
    await page.getByRole("button", { name: "Close menu" }).click({ position: { x: 2, y: 2 } });
    await expect.poll(() => onClose.mock.calls.length).toBe(2);
    expect(edit).toHaveBeenCalledOnce();
  },
);

test("works by keyboard, and the focus returns past a dialog that the menu opened", async () => {
  root.render(
    <PromisePortal.Provider>
      <MenuButton options={options} />
    </PromisePortal.Provider>,
  );
  await button.click();
  await expect.element(page.getByRole("menu")).toBeVisible();
  // The keys end on Remove although Assign lies before it, as the dialog that opens shows.
  await userEvent.keyboard("{ArrowDown}{ArrowDown}{Enter}");
  await expect.element(page.getByRole("dialog", { name: "Remove it?" })).toHaveFocus();
  await userEvent.keyboard("{Escape}");
  // The entry that opened the dialog is gone with its menu, so the focus has to go back to the
  // button.
  await expect.element(button).toHaveFocus();
});

test("opens at what is chosen", async () => {
  // Enough entries that the fortieth would be out of view if the list opened at its top.
  const sizes = Array.from({ length: 60 }, (_, at) => `${at + 1} inches`);
  root.render(
    <ContextMenu visible onDismiss={() => {}} accessibilityLabel="Sizes" anchor={null}>
      {sizes.map((size) => (
        <ContextMenu.Item key={size} title={size} selected={size === "40 inches"} />
      ))}
    </ContextMenu>,
  );
  // A ratio of 1 asks for the whole entry to be in view, not just a part of it.
  await expect.element(page.getByRole("menuitem", { name: "40 inches" })).toBeInViewport({ ratio: 1 });
});
