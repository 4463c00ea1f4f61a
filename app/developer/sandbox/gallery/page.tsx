import { Provider } from "react-redux";
import { Toaster } from "../../../components/Toaster";
import { launch } from "../../../platform/launch";
import { entries } from "../entries";
import { themesPlugin } from "../plugins/themes/themesPlugin";
import { PLUGINS } from "../sandboxPlugins";
import { SandboxRoot } from "../SandboxRoot";
import { readAddress } from "./readAddress";
import { store } from "./store";

const { component, theme } = readAddress(location.hash, entries);

launch("gallery", () => (
  <Provider store={store}>
    <SandboxRoot
      components={entries}
      plugins={[...PLUGINS, themesPlugin.configure({ initialTheme: theme })]}
      initialComponent={component}
    />
    <Toaster />
  </Provider>
));
