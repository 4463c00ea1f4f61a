import { APP_ID, APP_VERSION, appVersion, storeVersion } from "../app/core/constants";
import { Refusal, type Routes } from "./http/call";

/** The newest version of the application, as its own host and the platforms' stores tell it. */
export const versionRoutes: Routes = {
  [`HEAD ${appVersion}`]: () => ({ headers: { "x-amz-meta-kevraversion": APP_VERSION } }),

  [`GET ${storeVersion}/*`]({ parameter }) {
    if (!Object.values<string>(APP_ID).includes(parameter)) throw new Refusal(404, "No such application");
    return { body: { version: APP_VERSION } };
  },
};
