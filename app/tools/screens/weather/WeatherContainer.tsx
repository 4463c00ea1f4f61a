import { Page } from "../../../components/Page";
import { TOOLS_ROOT } from "../../../router/paths";

export const WeatherContainer = () => (
  <Page title="Weather" parent={TOOLS_ROOT}>
    {null}
  </Page>
);
