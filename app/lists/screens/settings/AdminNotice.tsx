import { useSelector } from "react-redux";
import { NoticeRow } from "../../../components/settingsRows";
import { t } from "../../../core/translator";
import { selectIsDeviceAdmin } from "../../../state/auth/personAuth";

/** Above what everybody may read here. */
export const AdminNotice = () =>
  !useSelector(selectIsDeviceAdmin) && (
    <NoticeRow icon="lock-outline" text={t("Only device admins are allowed to change these settings.")} />
  );
