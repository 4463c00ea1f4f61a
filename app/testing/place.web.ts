import { createRoot, type Root, type RootOptions } from "react-dom/client";
import { afterEach, beforeEach } from "vitest";

interface Options extends RootOptions {
  /** As large as the page, for content that fills the room it gets. */
  readonly fillsPage?: boolean;
}

/** An element in which the tests of a file draw. It is empty before each test. */
export function emptyPlace({ fillsPage = false, ...options }: Options = {}): Pick<
  Root,
  "render" | "unmount"
> {
  let root: Root;
  beforeEach(() => {
    const place = document.body.appendChild(document.createElement("div"));
    if (fillsPage) place.style.cssText = "position: fixed; inset: 0; display: flex";
    root = createRoot(place, options);
  });
  afterEach(() => root.unmount());
  return { render: (element) => root.render(element), unmount: () => root.unmount() };
}
