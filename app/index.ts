import { launch } from "./platform/launch";
import { App } from "./shell/App";

launch("universal", App);
