import { createRoot, type Root, type RootOptions } from "react-dom/client";
import { afterEach, beforeEach } from "vitest";

/** A place on the page for the tests of one file. It is empty before each test. */
export function createTestRoot(options?: RootOptions): Pick<Root, "render" | "unmount"> {
  let root: Root;
  beforeEach(() => {
    root = createRoot(document.body.appendChild(document.createElement("div")), options);
  });
  afterEach(() => root.unmount());
  return { render: (element) => root.render(element), unmount: () => root.unmount() };
}
