import { webPages } from "../app/core/constants";
import { demoPages } from "./demo/content/webPages";
import { writeHtmlPage } from "./demo/htmlPage";
import { Refusal, type Routes } from "./http/call";

/** Pages to read in a web view or a browser: our help, and the sites of those with whom the demo location works. */
export const pageRoutes: Routes = {
  [`GET ${webPages}/*`]({ parameter }) {
    const page = Object.hasOwn(demoPages, parameter) ? demoPages[parameter] : undefined;
    if (!page) throw new Refusal(404, "No such page");
    return {
      headers: { "Content-Type": "text/html; charset=utf-8" },
      send: (response) => void response.end(writeHtmlPage(page)),
    };
  },
};
