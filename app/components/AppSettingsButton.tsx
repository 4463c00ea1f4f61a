import { t } from "../core/translator";
import { links } from "../platform/links";
import { Button } from "./Button";
import { openOrTell } from "./openOrTell";

/** A button to the application's page in the system's settings. Draws nothing where the system has no such page. */
export const AppSettingsButton = ({ asLink = false }: { readonly asLink?: boolean }) => {
  const { openAppSettings } = links;
  if (!openAppSettings) return null;
  return (
    <Button asLink={asLink} onPress={() => void openOrTell(openAppSettings)}>
      {t("Go to settings")}
    </Button>
  );
};
