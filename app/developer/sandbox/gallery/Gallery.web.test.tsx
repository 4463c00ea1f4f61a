/*
 * Opens each component of the sandbox in both themes and fails on any flaw that findFlaws reports.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { findFlaws } from "../../../testing/findFlaws";
import { emptyPlace } from "../../../testing/place";
import { entries } from "../entries";
import { getComponents } from "../menu/findEntries";
import { Gallery } from "./Gallery";

const root = emptyPlace({ fillsPage: true });

/**
 * One test for each component, not for each entry, so a failure names the exact sample.
 */
const components = entries.flatMap((entry) =>
  getComponents(entry).map((component) => ({ entry, component, title: `${entry.name}, ${component.name}` })),
);

test.each(components)(
  "$title can be read in light and dark; all controls have names, are large enough for a finger and show the focus",
  async ({ entry, component }) => {
    // Wide enough for the menu, two panes and the panel beside them.
    await page.viewport(1600, 800);
    root.render(<Gallery components={[entry]} initialComponent={component} initialTheme="both" />);
    // Waits until the page is drawn; the checks below look just once.
    await expect.element(page.getByRole("tab", { name: "Controls", exact: true })).toBeVisible();
    expect(document.body.textContent).not.toContain("could not be shown");
    expect(await findFlaws(document.body)).toEqual([]);
  },
);
