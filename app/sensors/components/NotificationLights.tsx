import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";
import { NotificationLightsPage } from "../screens/dashboard/lights/NotificationLightsPage";

/** For the settings: the lights that show how urgent the alerts of the sensors are. */
export const NotificationLights = ({ open, requestClose, complete }: PopupProps) => (
  <Drawer visible={open} onClose={complete} accessibilityLabel={t("Notification Lights")}>
    <NotificationLightsPage onClose={requestClose} />
  </Drawer>
);
