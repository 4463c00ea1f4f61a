import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { links } from "../../platform/links";
import { emptyPlace } from "../../testing/place";
import { PromisePortal } from "../portal/PromisePortal";
import { WebView } from "./WebView";
import { WebViewPortal } from "./WebViewPortal";

const { BACK, FORWARD, REFRESH, MODIFY_URL } = WebView.ACTIONS;
const RECIPE = `<h1>Chowder</h1><a href="data:text/html,<h1>Clams</h1>">Clams</a>
  <script>
    let found = "nothing";
    try { found = String(parent.localStorage.length) } catch {}
    document.body.appendChild(document.createElement("p")).textContent = "Found " + found;
  </script>`;

const root = emptyPlace({ fillsPage: true });
const button = (name: string) => page.getByRole("button", { name, exact: true });
const inPage = (title: string) => page.frameLocator(page.getByTitle(title));
/** Nobody looks into a frame from outside, but the mouse finds what is there. */
const findInPage = (title: string, text: string) => inPage(title).getByText(text).click();
const buttons = () =>
  page
    .getByRole("button")
    .elements()
    .map((element) => element.getAttribute("aria-label"));

beforeEach(() => void vi.restoreAllMocks());

test("a link in a document leads on, and back to the document", async () => {
  root.render(
    <WebView enableHeader title="Soup" enabledActions={[BACK, FORWARD, REFRESH]} source={{ html: RECIPE }} />,
  );
  await findInPage("Soup", "Chowder");
  await expect.element(button("Back")).toBeDisabled();
  await inPage("Soup").getByRole("link", { name: "Clams" }).click();
  await inPage("Soup").getByRole("heading", { name: "Clams" }).click();
  await button("Back").click();
  await findInPage("Soup", "Chowder");
  await expect.element(button("Back")).toBeDisabled();
});

test("a link to a place in a document stays in it", async () => {
  const html = `<a href="#end">To the end</a><p style="height: 5000px"></p><h2 id="end">Cool it</h2>`;
  root.render(<WebView enableHeader title="Soup" enabledActions={[BACK]} source={{ html }} />);
  await inPage("Soup").getByRole("link", { name: "To the end" }).click();
  await findInPage("Soup", "Cool it");
  await expect.element(button("Back")).toBeDisabled();
});

test("the scripts of a document reach nothing of the application", async () => {
  root.render(<WebView title="Soup" source={{ html: RECIPE }} />);
  await findInPage("Soup", "Found nothing");
});

test.each([
  ["would run in the application", "javascript:parent.document.title='hit'"],
  ["leads nowhere", "https://"],
  ["nobody has filled in", ""],
])("an address that %s is not opened", async (_name, uri) => {
  root.render(<WebView source={{ uri }} />);
  await expect.element(page.getByText("This page could not be opened")).toBeVisible();
  expect(document.querySelector("iframe")).toBeNull();
});

test.each([
  ["only a page", {}, []],
  ["a support page", { enabledActions: [REFRESH], allowOpenExternal: true }, ["Refresh", "Close"]],
  [
    "somebody else's page",
    { enabledActions: [REFRESH, BACK, FORWARD, MODIFY_URL], allowOpenExternal: true },
    ["Close", "Open in browser", "Back", "Forward", "Refresh"],
  ],
  ["a file", { onFullScreenPress: () => {}, expanded: true }, ["Close", "Leave fullscreen"]],
])("the header of %s has its buttons in their order", async (_name, props, expected) => {
  const enableHeader = expected.length > 0;
  root.render(
    <WebView {...props} enableHeader={enableHeader} onClosePress={() => {}} source={{ html: "" }} />,
  );
  await expect.poll(buttons).toEqual(expected);
});

test("a page whose site may refuse to be shown opens in the browser, at the address of the source", async () => {
  const open = vi.spyOn(links, "open").mockResolvedValue();
  const uri = "https://produce.example/order";
  root.render(<WebView isOtherSite title="Produce" source={{ uri }} />);
  await button("Open in browser").click();
  await expect.poll(() => open.mock.calls).toEqual([[uri]]);
});

test("a support page closes with its button, and its caller hears of it", async () => {
  root.render(<PromisePortal.Provider>{null}</PromisePortal.Provider>);
  const closed = PromisePortal.showPortalAsync(WebViewPortal, { uri: "data:text/html,<p>Load labels.</p>" });
  await findInPage("Kevra - Support", "Load labels.");
  await button("Close").click();
  await expect(closed).resolves.toEqual({ cancelled: true });
});

test("a page that needs a connection says so, and comes when there is one", async () => {
  const online = vi.spyOn(navigator, "onLine", "get").mockReturnValue(false);
  root.render(<WebView source={{ uri: "/icon.svg" }} />);
  await expect.element(page.getByText("It may need a connection to the internet.")).toBeVisible();
  online.mockReturnValue(true);
  await button("Retry").click();
  await expect.element(page.getByTitle("Web page")).toBeVisible();
});
