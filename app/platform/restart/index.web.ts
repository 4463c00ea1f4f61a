import type { ClosedNotice, Restart } from "./types";

export type * from "./types";

/** A page without any script: nothing of the application goes on behind it. */
function closedPage({ text, openAgain }: ClosedNotice): string {
  const page = document.implementation.createHTMLDocument(document.title);
  page.documentElement.lang = document.documentElement.lang;
  const viewport = page.createElement("meta");
  viewport.name = "viewport";
  viewport.content = "width=device-width, initial-scale=1";
  const style = page.createElement("style");
  style.textContent =
    "body{font:1.25rem system-ui;display:grid;place-content:center;justify-items:center;min-height:90vh;text-align:center}" +
    "a{padding:1rem 1.5rem}";
  page.head.append(viewport, style);
  const notice = page.createElement("p");
  notice.textContent = text;
  const link = page.createElement("a");
  link.href = location.href;
  link.textContent = openAgain;
  page.body.append(notice, link);
  return `<!doctype html>${page.documentElement.outerHTML}`;
}

const ask = (event: BeforeUnloadEvent): void => event.preventDefault();
const stopAsking = (): void => removeEventListener("beforeunload", ask);
// Whoever goes back gets a new page, and isn't asked again about the one that they left.
addEventListener("pagehide", stopAsking);
let reasons = 0;

export const restart: Restart = {
  restart() {
    stopAsking();
    location.reload();
  },
  askBefore() {
    if (reasons++ === 0) addEventListener("beforeunload", ask);
    return () => {
      if (--reasons === 0) stopAsking();
    };
  },
  exit(notice) {
    stopAsking();
    // Closes only windows that a script or the system's launcher opened; others get the page.
    window.close();
    location.replace(URL.createObjectURL(new Blob([closedPage(notice)], { type: "text/html" })));
  },
};
