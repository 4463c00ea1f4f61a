/*
 * Mounts the gallery in a browser once for each example, with both themes side by side, and
 * expects `findFlaws` to return an empty list.
 */
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { Provider } from "react-redux";
import { afterEach, expect, test } from "vitest";
import { page } from "vitest/browser";
import { findFlaws } from "../testing/findFlaws";
import { EXAMPLES } from "./examples";
import { Gallery } from "./Gallery";
import { store } from "./store";

let root: Root;
afterEach(() => root.unmount());

test.each(EXAMPLES)(
  "$title can be read in light and dark; all controls have names, are large enough for a finger and show the focus",
  async ({ title }) => {
    await page.viewport(1280, 800);
    // The gallery's row grows with `flex: 1`, so it needs a parent with a definite height.
    const place = document.body.appendChild(document.createElement("div"));
    place.style.cssText = "display: flex; height: 800px";
    root = createRoot(place);
    // Makes React finish drawing before the next line inspects the page.
    flushSync(() =>
      root.render(
        <Provider store={store}>
          <Gallery initialExample={title} initialTheme="both" />
        </Provider>,
      ),
    );
    expect(await findFlaws(place)).toEqual([]);
  },
);
