import { Page } from "../../components/Page";
import { TOOLS_ROOT } from "../../router/paths";

export const PrinterNetworkTest = () => (
  <Page title="Printer Network Test" parent={TOOLS_ROOT}>
    {null}
  </Page>
);
