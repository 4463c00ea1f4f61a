import { useState } from "react";
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { AnimatedProgressBar } from "../AnimatedProgressBar";
import { CollapsibleAppBar } from "./index";

const root = emptyPlace({ fillsPage: true });

const Page = ({ subTitle }: { readonly subTitle?: string }) => {
  const [title, setTitle] = useState("Cooling");
  const [isFocused, setIsFocused] = useState(false);
  return (
    <CollapsibleAppBar
      titleText={title}
      subTitle={subTitle}
      updateTitle={setTitle}
      updateFocusTextInput={setIsFocused}
      content={
        <div data-testid="content" style={{ height: 3000 }}>
          {isFocused ? "The title has the focus" : "The page"}
        </div>
      }
    />
  );
};

test.each([
  [undefined, 127, 56],
  ["Soup", 147, 66],
])("a header with the subtitle %s shrinks from %i to %i and back", async (subTitle, full, least) => {
  root.render(<Page subTitle={subTitle} />);
  const field = page.getByRole("textbox", { name: "Title" });
  await expect.element(field).toBeVisible();
  const header = () => page.getByRole("heading", { name: "Cooling" }).element().parentElement?.parentElement;
  const content = page.getByTestId("content").element();
  expect(content.getBoundingClientRect().top).toBe(full);
  const scroll = content.parentElement?.parentElement;
  for (const [top, height] of [
    [2000, least],
    [0, full],
  ] as const) {
    if (scroll) scroll.scrollTop = top;
    await expect.poll(() => header()?.getBoundingClientRect().height).toBe(height);
  }
  await field.fill("Cooling soup");
  await expect.element(page.getByText("The title has the focus")).toBeVisible();
  await expect.element(field).toHaveValue("Cooling soup");
  await field.fill("Cooling soup, stock and gravy");
  const { scrollWidth, clientWidth } = field.element();
  expect(scrollWidth).toBe(clientWidth);
});

test("a bar is never longer than its track or shorter than nothing", async () => {
  const width = () =>
    page.getByRole("progressbar").element().firstElementChild?.getBoundingClientRect().width;
  for (const [progress, expected] of [
    [0.5, 100],
    [1.5, 200],
    [-0.2, 0],
  ] as const) {
    root.render(
      <AnimatedProgressBar progress={progress} trackStyle={{ width: 200 }} barStyle={{ height: 4 }} />,
    );
    await expect.poll(width).toBe(expected);
  }
});
