import { useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emptyPlace } from "../testing/place";
import { Button } from "./Button";
import { SideDrawerFrame } from "./SideDrawerFrame";

const root = emptyPlace({ fillsPage: true });

const Soups = () => {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <SideDrawerFrame
      responsiveState={isOpen ? "SHOW_CONTENT" : "SHOW_DRAWER"}
      backButtonConfig={{ text: "Chowder", onPress: () => setIsOpen(false) }}
      drawer={<Button onPress={() => setIsOpen(true)}>Open</Button>}
      content={null}
    />
  );
};

test("on a phone the focus goes to what was opened, and back to where it was opened", async () => {
  await page.viewport(390, 844);
  root.render(<Soups />);
  await page.getByRole("button", { name: "Open" }).click();
  await expect.element(page.getByRole("heading", { name: "Chowder" })).toHaveFocus();
  await userEvent.keyboard("{Shift>}{Tab}{/Shift}{Enter}");
  await expect.element(page.getByRole("button", { name: "Open" })).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  await page.getByRole("heading", { name: "Chowder" }).click();
  await expect.element(page.getByRole("button", { name: "Open" })).toBeVisible();
});
