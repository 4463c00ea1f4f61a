import { useSelector } from "react-redux";
import { IconButton, usePromisePortal } from "../../../components";
import { openOrTell } from "../../../components/openOrTell";
import { t } from "../../../core/translator";
import { selectCompanyLanguages } from "../../../state/i18n";

/** The menu has only languages to offer, so companies with one language don't see it. */
export const ListsMenu = () => {
  const { showPortal } = usePromisePortal();
  const hasCompanyLanguages = useSelector(selectCompanyLanguages).length > 0;
  if (!hasCompanyLanguages) return null;
  const showOptions = async () => {
    const { ListOptionsBottomSheet } = await import("./ListOptionsBottomSheet");
    showPortal(ListOptionsBottomSheet, { hasCompanyLanguages });
  };
  return (
    <IconButton
      iconName="dots-vertical"
      accessibilityLabel={t("Options for all lists")}
      onPress={() => void openOrTell(showOptions)}
    />
  );
};
