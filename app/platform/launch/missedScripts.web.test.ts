import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { reloadForMissedScripts } from "./missedScripts.web";

test("the page is loaded anew when somebody asks again for a script that the browser has given up", async () => {
  const reload = vi.fn();
  reloadForMissedScripts(reload);
  let address = new URL("/nowhere.js", location.href).href;
  const open = document.createElement("button");
  open.textContent = "Open";
  const miss = () => {
    const payload = new TypeError(`Failed to fetch dynamically imported module: ${address}`);
    dispatchEvent(Object.assign(new Event("vite:preloadError"), { payload }));
  };
  // What a tap asks for may be loaded in the background too.
  open.onclick = () => {
    miss();
    miss();
  };
  document.body.replaceChildren(open);
  const press = () => page.getByRole("button", { name: "Open" }).click();
  await press();
  await press();
  address = import.meta.url;
  await press();
  expect(reload).not.toHaveBeenCalled();
  await press();
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
});
