import { launch } from "./platform/launch";
import { App, firstRoute } from "./shell/App";

launch("universal", App, firstRoute);
