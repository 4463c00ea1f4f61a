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

let guards = 0;
const ask = (event: BeforeUnloadEvent): void => event.preventDefault();
const stopAsking = (): void => window.removeEventListener("beforeunload", ask);

export const restart: Restart = {
  restart() {
    stopAsking();
    location.reload();
  },
  exit(notice) {
    stopAsking();
    // Closes only windows that a script or the system's launcher opened; others get the page.
    window.close();
    location.replace(URL.createObjectURL(new Blob([closedPage(notice)], { type: "text/html" })));
  },
  guard() {
    guards += 1;
    window.addEventListener("beforeunload", ask);
    return () => {
      guards -= 1;
      if (guards === 0) stopAsking();
    };
  },
};
