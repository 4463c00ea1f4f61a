/*
 * Offers a control for allowing notifications, shown only where push.inTap is set, and below it a
 * row that leads to the choice of ways for scheduling notifications.
 */
import { Page } from "../../components/Page";
import { NavigationRow } from "../../components/settingsRows";
import { t } from "../../core/translator";
import { push } from "../../platform/push";
import { SETTINGS_ROOT } from "../../router/paths";
import { AllowNotifications } from "../components/AllowNotifications";
import { SCHEDULING_NOTIFICATIONS_PATH } from "../paths";

const Notifications = () => (
  <Page title={t("Notifications")} parent={SETTINGS_ROOT}>
    {push.inTap && <AllowNotifications inTap={push.inTap} />}
    <NavigationRow title={t("Scheduling Notifications")} route={SCHEDULING_NOTIFICATIONS_PATH} />
  </Page>
);

export default Notifications;
