import type { ServerResponse } from "node:http";
import { clock } from "../../app/platform/clock";
import type { Routes } from "../http/call";
// oxlint-disable-next-line import/default -- it comes as text
import script from "./page.js?raw";
import style from "./style.css?raw";

const serve = (type: string, text: string) => () => ({
  headers: { "Content-Type": `${type}; charset=utf-8`, "Cache-Control": "no-cache" },
  send: (response: ServerResponse) => void response.end(text),
});

/**
 * Makes a page that shows how virtual devices are doing, and follows their changes. With `interval`, in milliseconds,
 * it is also told of values that change all the time, while somebody looks.
 */
export function createWatchedPage(path: string, html: string, describe: () => unknown, interval?: number) {
  const watchers = new Set<ServerResponse>();
  const tell = (watcher: ServerResponse) => void watcher.write(`data: ${JSON.stringify(describe())}\n\n`);
  const routes: Routes = {
    [`GET ${path}`]: serve("text/html", html),
    "GET /virtual/page.js": serve("text/javascript", script),
    "GET /virtual/style.css": serve("text/css", style),
    [`GET ${path}/changes`]: () => ({
      headers: {
        "Content-Type": "text/event-stream",
        "Cache-Control": "no-cache",
        // Without it, nginx holds changes back until there are many.
        "X-Accel-Buffering": "no",
      },
      send(response) {
        watchers.add(response);
        const look = () => {
          // Values that a page no longer takes would fill the memory.
          if (!response.writableNeedDrain) tell(response);
        };
        const timer = interval && clock.setInterval(look, interval);
        response.on("close", () => {
          watchers.delete(response);
          if (timer) clock.clearInterval(timer);
        });
        tell(response);
      },
    }),
  };
  return { routes, tellWatchers: () => watchers.forEach(tell) };
}
