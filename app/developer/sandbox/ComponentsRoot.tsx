import { Page } from "../../components/Page";
import { DEVELOPER_ROOT } from "../../router/paths";
import { createPlugins } from "./createPlugins";
import { entries } from "./entries";
import { SandboxRoot } from "./SandboxRoot";

const PLUGINS = createPlugins();

/** Shows every shared control by itself, with its states and all that can be changed of it. */
const ComponentsRoot = () => (
  <Page title="Components" parent={DEVELOPER_ROOT} scrolls={false}>
    <SandboxRoot components={entries} plugins={PLUGINS} />
  </Page>
);

export default ComponentsRoot;
