import { consumerDashboard, webPages } from "../app/core/constants";
import { demoPages } from "./demo/content/webPages";
import dashboard from "./demo/dashboard.html?raw";
import { companyFonts, FONTS_PATH } from "./demo/fonts/companyFonts";
import { writeHtmlPage } from "./demo/htmlPage";
import { type Answer, Refusal, type Routes } from "./http/call";

const sendPage = (html: string): Answer => ({
  headers: { "Content-Type": "text/html; charset=utf-8" },
  send: (response) => void response.end(html),
});

/**
 * Serves what everybody may read: help articles, the sites of those with whom the demo location works, and the fonts of
 * its labels.
 */
export const pageRoutes: Routes = {
  /** This page shows nothing before somebody hands it a token. */
  [`GET ${consumerDashboard}`]: () => sendPage(dashboard),
  [`GET ${webPages}/*`]({ parameter }) {
    const page = Object.hasOwn(demoPages, parameter) ? demoPages[parameter] : undefined;
    if (!page) throw new Refusal(404, "No such page");
    return sendPage(writeHtmlPage(page));
  },
  [`GET ${FONTS_PATH}/*`]({ parameter }) {
    const font = Object.hasOwn(companyFonts, parameter) ? companyFonts[parameter] : undefined;
    if (!font) throw new Refusal(404, "No such font");
    return { headers: { "Content-Type": "font/ttf" }, send: (response) => void response.end(font()) };
  },
};
