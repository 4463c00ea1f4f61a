import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { emptyPlace } from "../../testing/place";
import { SCREEN_SIZE, useStylesheet } from "./mediaQueries";

const STYLES = [
  { query: {}, style: { panel: { borderRadius: 4, margin: 16 } } },
  { query: SCREEN_SIZE.SMALL, style: { panel: { width: 1 } } },
  { query: SCREEN_SIZE.MEDIUM, style: { panel: { width: 2 } } },
  { query: SCREEN_SIZE.LARGE, style: { panel: { width: 3 } } },
  { query: SCREEN_SIZE.LARGE_PORTRAIT, style: { panel: { width: 4 } } },
] as const;

const Panel = () => <output>{JSON.stringify(useStylesheet(STYLES).panel)}</output>;

const root = emptyPlace();

test("merges the styles of all queries that match the window, and follows it", async () => {
  root.render(<Panel />);
  for (const [width, height, expected] of [
    [375, 699, 1],
    [375, 700, 2],
    [360, 800, undefined],
    [600, 500, 3],
    [600, 900, 4],
  ] as const) {
    await page.viewport(width, height);
    await expect
      .element(page.getByRole("status"))
      .toHaveTextContent(JSON.stringify({ borderRadius: 4, margin: 16, width: expected }));
  }
});
