import type { PopupProps } from "../../components";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";
import { NotificationLightsPage } from "../screens/dashboard/lights/NotificationLightsPage";

/** Opens the notification lights from the settings. They show how urgent the open alerts are. */
export const NotificationLights = ({ open, requestClose, complete }: PopupProps) => (
  <Drawer visible={open} onClose={complete} accessibilityLabel={t("Notification Lights")}>
    <NotificationLightsPage onClose={requestClose} />
  </Drawer>
);
