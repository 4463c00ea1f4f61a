import { useSelector } from "react-redux";
import { NoticeRow } from "../../components/settingsRows";
import { t } from "../../core/translator";
import { selectIsDeviceAdmin } from "../../state/auth/personAuth";

export const getAdminsOnly = (): string => t("Only device admins are allowed to change these settings.");

interface Props {
  /** Rows above the notice are for everybody. */
  readonly isForRowsBelow?: boolean;
}

/** Tells everybody but device admins that only those can change these settings. */
export const AdminNotice = ({ isForRowsBelow = false }: Props) => {
  const isDeviceAdmin = useSelector(selectIsDeviceAdmin);
  const text = isForRowsBelow
    ? t(
        "Note: The features below require Device Admin access. Please make sure you are logged in as an admin.",
      )
    : getAdminsOnly();
  return !isDeviceAdmin && <NoticeRow icon="lock-outline" text={text} />;
};
