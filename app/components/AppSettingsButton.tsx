import { onError } from "../core/logging";
import { t } from "../core/translator";
import { links } from "../platform/links";
import { Button } from "./Button";

/** Leads to the system's page about the application. Nothing where the system has none. */
export const AppSettingsButton = ({ asLink = false }: { readonly asLink?: boolean }) => {
  const { openAppSettings } = links;
  if (!openAppSettings) return null;
  const open = () => openAppSettings().catch((error: unknown) => onError("SETTINGS_NOT_OPENED", error));
  return (
    <Button asLink={asLink} onPress={() => void open()}>
      {t("Go to settings")}
    </Button>
  );
};
