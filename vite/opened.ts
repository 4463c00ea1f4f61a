import type { Plugin } from "vite";

/**
 * Lets the address that the development server prints lead to the page that `--open` names, for machines on which no
 * browser opens by itself. Vite prints the address without that page.
 */
export const leadToOpened: Plugin = {
  name: "lead-to-opened",
  configureServer: ({ config, middlewares }) =>
    void middlewares.use((request, response, next) => {
      const { open } = config.server;
      const isElsewhere = typeof open === "string" && open !== "/";
      if (request.url === "/" && isElsewhere) response.writeHead(302, { Location: open }).end();
      else next();
    }),
};
