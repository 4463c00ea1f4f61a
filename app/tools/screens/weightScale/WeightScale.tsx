import { Page } from "../../../components/Page";
import { TOOLS_ROOT } from "../../../router/paths";

export const WeightScale = () => (
  <Page title="Weight Scale" parent={TOOLS_ROOT}>
    {null}
  </Page>
);
