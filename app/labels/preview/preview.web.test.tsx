/*
 * Renders the print preview in a browser and works it through its buttons, menu and keyboard. Four
 * tests mount `Preview`, a small parent with two fixed labels, and the last one mounts
 * `PrintPreviewContent` directly with a result that has failed. Labels are drawn asynchronously,
 * so the tests wait or poll for a state before they take a measurement or go on to the next click.
 */
import { useState } from "react";
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { PrintLabel } from "../../printing/queue/PrintObject";
import { RenderContext } from "../../rendering/values/RenderContext";
import { updatePersonalGraphQLToken } from "../../state/auth/personAuth";
import { labelNamed } from "../../testing/labels";
import { makersToken } from "../../testing/people";
import { drawScreen } from "../../testing/screen";
import { PrintPreviewContainer } from "./PrintPreviewContainer";
import { PrintPreviewContent } from "./PrintPreviewContent";

const button = (name: string) => page.getByRole("button", { name, exact: true });
const picture = page.getByRole("img", { name: "Print Preview Label" });
/**
 * Gives an empty string while the picture holds no `img`, so that a poll can go on until one is
 * there.
 */
const addressOf = () => picture.element().querySelector("img")?.src ?? "";

/** A label with so many codes that can't be drawn. */
const labelWith = (name: string, codes: number): PrintLabel => {
  const label = labelNamed(name);
  // Two codes give the ids `code0` and `code1`. The same ids name the items, their order in the
  // row and the template's variables, so all three have to be built from this list.
  const ids = Array.from({ length: codes }, (_, at) => `code${at}`);
  const items = {
    name: { type: "ProductName" },
    ...Object.fromEntries(ids.map((id) => [id, { type: "Barcode" }])),
  };
  const rows = {
    title: { order: ["name"], size: 50, wrap: true },
    codes: { order: ids, size: 50 },
  };
  const layout = {
    order: ["section"],
    sections: { section: { order: ["column"], size: 100 } },
    columns: { column: { order: ["title", "codes"], size: 100 } },
    rows,
    items,
  };
  // Replaces only the template's data and variables and keeps the rest of the named label. Each
  // code gets the same input, which can't be drawn as `upc`, so a label has as many warnings as
  // codes.
  return {
    ...label,
    template: {
      ...label.template,
      data: { size: { width: 2, height: 1 }, layout },
      templateVars: Object.fromEntries(ids.map((id) => [id, { input: "12=4", format: "upc" }])),
    },
  };
};

/**
 * The first label has no codes and the second has five, more than the list of warnings shows at
 * once. The array is made outside `Preview`, so it stays the same one across renders.
 */
const LABELS = [labelWith("Tomato soup", 0), labelWith("Pie", 5)];

interface PreviewProps {
  readonly renderContext: RenderContext;
  readonly labelId?: string;
}

/**
 * Holds the switch for the layout lines, as the container takes both the value and its toggle from
 * a parent.
 */
const Preview = ({ renderContext, labelId }: PreviewProps) => {
  const [shouldShowLayoutLines, setShouldShowLayoutLines] = useState(false);
  return (
    <PrintPreviewContainer
      labels={LABELS}
      labelId={labelId}
      renderContext={renderContext}
      shouldShowLayoutLines={shouldShowLayoutLines}
      toggleLayoutLines={() => setShouldShowLayoutLines(!shouldShowLayoutLines)}
    />
  );
};

test("labels are shown as they will be printed", async () => {
  const { signIn, store } = drawScreen(<Preview renderContext={new RenderContext()} />);
  signIn();
  store.dispatch(updatePersonalGraphQLToken(makersToken));
  await expect.element(picture).toBeVisible();
  // Waits for a finished image before its address is kept. An empty address in `plain` would let
  // the later comparison pass without any layout lines.
  await expect.poll(addressOf).toMatch(/^data:image\/png/);
  const plain = addressOf();

  await button("Open print preview toolbar menu").click();
  await expect.element(page.getByRole("menuitem", { name: "Show background" })).not.toBeInTheDocument();
  await page.getByRole("menuitem", { name: "Show layout lines" }).click();
  await expect.poll(addressOf).not.toBe(plain);

  // The labels don't go round in a circle: the first has nothing before it, and the second of two
  // nothing after it.
  await expect.element(button("Previous label")).toBeDisabled();
  await button("Next label").click();
  await expect.element(page.getByText("2 of 2")).toBeVisible();
  await expect.element(button("Next label")).toBeDisabled();

  const warnings = page.getByText("Unable to render barcode.");
  // Three of the five warnings are listed at first, and the other two wait behind "+2 more".
  await expect.poll(() => warnings.all()).toHaveLength(3);
  await page.getByText("+2 more").click();
  await expect.poll(() => warnings.all()).toHaveLength(5);
  // A click on one warning closes the whole list. Opened again, it is back to the first three.
  await warnings.first().click();
  await expect.element(warnings).not.toBeInTheDocument();
  await button("Show warnings").click();
  await expect.poll(() => warnings.all()).toHaveLength(3);
});

test("the label that is being filled in is shown until somebody looks at another", async () => {
  // The id of the second label decides where the preview starts, hence "2 of 2".
  drawScreen(<Preview renderContext={new RenderContext()} labelId={LABELS[1]?.id} />);
  await expect.element(page.getByText("2 of 2")).toBeVisible();
  // `labelId` still names the second label after this click, so the choice made here has to win
  // over it.
  await button("Previous label").click();
  await expect.element(page.getByText("1 of 2")).toBeVisible();
});

test("a label can be enlarged, turned and moved, and keeps its turn beside the next one", async () => {
  drawScreen(<Preview renderContext={new RenderContext()} />);
  const sizeOf = () => {
    const { width, height } = picture.element().getBoundingClientRect();
    return [Math.round(width), Math.round(height)];
  };
  await button("Full Size Icon").click();
  // The paper of 2 by 1 measures 320 by 160 at scale 1. Zooming in multiplies that by 1.2, which
  // gives 384 by 192, and a quarter turn swaps the sides, as the bounding box is measured after
  // the transformation.
  await expect.poll(sizeOf).toEqual([320, 160]);
  await button("Zoom In Icon").click();
  await expect.poll(sizeOf).toEqual([384, 192]);
  await button("Rotate Icon").click();
  await expect.poll(sizeOf).toEqual([192, 384]);
  const { left } = picture.element().getBoundingClientRect();
  // Keys go to the focused element, so the preview has to get the focus before the arrow is
  // pressed.
  page.getByRole("group", { name: "Print preview" }).element().focus();
  await userEvent.keyboard("{ArrowRight}");
  await expect.poll(() => picture.element().getBoundingClientRect().left).toBe(left + 40);
  await button("Next label").click();
  // Compares each side with the other one, so the test holds for any scale of the next label. A
  // label that still stands upright, such as 192 by 384, gives `[false, true]`.
  await expect.poll(() => sizeOf().map((side, at) => side > (sizeOf()[1 - at] ?? 0))).toEqual([false, true]);
});

test("the maker's admins see where two ways to draw a label differ, and nobody after them", async () => {
  const { signIn, signOut, store } = drawScreen(<Preview renderContext={new RenderContext()} />);
  await expect.element(picture).toBeVisible();
  await expect.element(button("Preview Mode Icon")).not.toBeInTheDocument();
  signIn();
  store.dispatch(updatePersonalGraphQLToken(makersToken));
  await button("Preview Mode Icon").click();
  await expect.element(page.getByText("inkvel")).toBeVisible();
  await expect.element(page.getByText("skia")).toBeVisible();
  // One image for each of the two rasterizers named above.
  await expect.poll(() => document.querySelectorAll("svg image").length).toBe(2);
  signOut();
  await expect.element(page.getByText("skia")).not.toBeInTheDocument();
  await expect.element(picture).toBeVisible();
});

test("a label that cannot be drawn says why", async () => {
  const nothing = () => {};
  // The result has an `err` and no image, which is also what `drawLabel` returns when drawing
  // throws.
  drawScreen(
    <PrintPreviewContent
      results={[{ rasterizer: "inkvel", err: new TypeError("No template") }]}
      isLoading={false}
      shouldShowBackground
      toggleShowBackground={nothing}
      shouldShowLayoutLines={false}
      toggleLayoutLines={nothing}
      labelId="label"
      labelPosition={1}
      onNext={nothing}
      onPrevious={nothing}
    />,
  );
  await expect.element(page.getByRole("alert", { name: "Printer Error" })).toBeVisible();
  await expect.element(page.getByText("TypeError: No template")).toBeVisible();
  await expect.element(button("Zoom In Icon")).not.toBeInTheDocument();
});
