import { PromisePortal } from "../../components";
import { Page } from "../../components/Page";
import { DEVELOPER_ROOT } from "../../router/paths";
import { entries } from "./entries";
import { themesPlugin } from "./plugins/themes/themesPlugin";
import { PLUGINS } from "./sandboxPlugins";
import { SandboxRoot } from "./SandboxRoot";

/** Every shared control by itself, with its states and what can be changed of it. */
const ComponentsRoot = () => (
  <PromisePortal.Provider>
    <Page title="Components" parent={DEVELOPER_ROOT} scrolls={false}>
      <SandboxRoot components={entries} plugins={[...PLUGINS, themesPlugin]} />
    </Page>
  </PromisePortal.Provider>
);

export default ComponentsRoot;
