import { t } from "../core/translator";
import { links } from "../platform/links";
import { Button } from "./Button";
import { openOrTell } from "./openOrTell";

/** Leads to the system's page about the application. Nothing where the system has none. */
export const AppSettingsButton = ({ asLink = false }: { readonly asLink?: boolean }) => {
  const { openAppSettings } = links;
  if (!openAppSettings) return null;
  return (
    <Button asLink={asLink} onPress={() => void openOrTell(openAppSettings)}>
      {t("Go to settings")}
    </Button>
  );
};
