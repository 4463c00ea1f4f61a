import { APP_ID, APP_VERSION, appVersion, storeVersion } from "../app/core/constants";
import { Refusal, type Routes } from "./http/call";

/** Which version of the application is the newest: as its own host says it, and as the platforms' stores do. */
export const versionRoutes: Routes = {
  [`HEAD ${appVersion}`]: () => ({ headers: { "x-amz-meta-kevraversion": APP_VERSION } }),

  [`GET ${storeVersion}/*`]({ parameter }) {
    if (!Object.values<string>(APP_ID).includes(parameter)) throw new Refusal(404, "No such application");
    return { body: { version: APP_VERSION } };
  },
};
