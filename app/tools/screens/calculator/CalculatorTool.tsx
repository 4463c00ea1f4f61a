import { Page } from "../../../components/Page";
import { TOOLS_ROOT } from "../../../router/paths";

export const CalculatorTool = () => (
  <Page title="Calculator" parent={TOOLS_ROOT}>
    {null}
  </Page>
);
