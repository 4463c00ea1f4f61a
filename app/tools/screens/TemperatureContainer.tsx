import { ProbeMeasurement } from "../../bluetooth/components/ProbeMeasurement";
import { probeManagerModules } from "../../bluetooth/modules";
import { Page } from "../../components/Page";
import { StoreModules } from "../../components/StoreModules";
import { t } from "../../core/translator";
import { TOOLS_ROOT } from "../../router/paths";

/** Shows what a Bluetooth thermometer measures, without recording it. */
export const TemperatureContainer = () => (
  <StoreModules modules={probeManagerModules}>
    <Page title={t("Temperature")} parent={TOOLS_ROOT} scrolls={false}>
      <ProbeMeasurement />
    </Page>
  </StoreModules>
);
