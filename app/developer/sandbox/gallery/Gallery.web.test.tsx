import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { expect, onTestFinished, test } from "vitest";
import { page } from "vitest/browser";
import { findFlaws } from "../../../testing/findFlaws";
import { entries } from "../entries";
import { getComponents } from "../menu/findEntries";
import { Gallery } from "./Gallery";

const components = entries.flatMap((entry) =>
  getComponents(entry).map((component) => ({ entry, component, title: `${entry.name}, ${component.name}` })),
);

test.each(components)(
  "$title can be read in light and dark; all controls have names, are large enough for a finger and show the focus",
  async ({ entry, component }) => {
    await page.viewport(1280, 800);
    const place = document.body.appendChild(document.createElement("div"));
    place.style.cssText = "display: flex; flex-direction: column; height: 800px";
    const root = createRoot(place);
    onTestFinished(() => {
      root.unmount();
      place.remove();
    });
    flushSync(() =>
      root.render(<Gallery components={[entry]} initialComponent={component} initialTheme="both" />),
    );
    expect(place.textContent).not.toContain("could not be shown");
    expect(await findFlaws(place)).toEqual([]);
  },
);
