/*
 * Shows the sensor settings in a full-size dialog. One hook holds the query, the chosen sensor and
 * rule, and the current panel; its result goes into a context, so that the panels below share that
 * state. The layout and the panel decide together whether there is a panel to go back to, and with
 * it what the header's left button does.
 */
import { IconButton, type PopupProps } from "../../../components";
import { DialogBox } from "../../../components/DialogBox";
import { Kept } from "../../../components/Kept";
import { useEndWhenClosed } from "../../../components/portal/useEndWhenClosed";
import { useDimensions } from "../../../components/theme";
import { t } from "../../../core/translator";
import { QueryState } from "../../../graphql/client";
import { NoInternetState } from "../../components/NoInternetState";
import { getLayout, getPanelBefore } from "./layout";
import { PanelMenu } from "./panels/PanelMenu";
import { SensorSettingsContext, useSensorSettings } from "./useSensorSettings";

/** Changes the rules of all sensors, who is told of alerts, and the kind of unit that each sensor is in. */
export const SensorSettingsContainer = ({ open, cancel }: PopupProps) => {
  const layout = getLayout(useDimensions());
  const settings = useSensorSettings(layout === "small");
  const { query, panel, rule, sensor, sensors, showPanel } = settings;
  useEndWhenClosed({ open, cancel });

  const before = getPanelBefore(layout, panel);
  // The dialog gets this as its close, so closing on an inner panel steps back by one and only the
  // first panel ends the dialog. Being led away uses cancel and skips those steps.
  const goBack = () => (before ? showPanel(before) : cancel());
  const isAlone = layout === "small" && sensor && panel !== "left";
  // The empty fallback is there for the type: this title is used only when isAlone holds, and that
  // needs a sensor.
  const ownTitle = rule && panel === "right" ? t("Alert settings") : (sensor?.name ?? "");
  return (
    <DialogBox size="full" close={goBack} onLedAway={cancel}>
      <DialogBox.Header
        title={isAlone ? ownTitle : t("Sensor settings")}
        leftButtonItems={[
          before ? (
            <IconButton iconName="arrow-left" accessibilityLabel={t("Go back")} onPress={goBack} />
          ) : (
            <DialogBox.CloseButton close={cancel} />
          ),
        ]}
      />
      <SensorSettingsContext value={settings}>
        {/* A limit that was typed stays, whether the line drops or the sensors can't be read again. */}
        <Kept isOpen={!query.offline} closed={<NoInternetState onRetry={query.retry} />}>
          <QueryState query={query} data={sensors} empty={t("There are no sensors yet.")}>
            {() => <PanelMenu />}
          </QueryState>
        </Kept>
      </SensorSettingsContext>
    </DialogBox>
  );
};
