/*
 * Wraps a document's ready HTML in a complete page, with its name as the title and the style
 * written into the page instead of being fetched.
 */
import type { DemoDocument } from "./content/library";

const STYLE = `
  body { max-width: 40rem; margin: 0 auto; padding: 1rem 1.25rem; font: 1.05rem/1.6 sans-serif; color: #1f2933 }
  h1 { font-size: 1.5rem; line-height: 1.3 }
  li { margin: 0.5rem 0 }
`;

/** A whole page that can be read on a phone too. */
export const writeHtmlPage = ({ name, html }: DemoDocument): string => `<!doctype html>
<html>
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width, initial-scale=1" />
    <title>${name}</title>
    <style>${STYLE}</style>
  </head>
  <body>${html}</body>
</html>`;
