/*
 * Shows a button with dots that opens the sheet of options for all lists through the promise
 * portal.
 */
import { useSelector } from "react-redux";
import { IconButton, usePromisePortal } from "../../../components";
import { t } from "../../../core/translator";
import { selectCompanyLanguages } from "../../../state/i18n";
import { ListOptionsBottomSheet } from "./ListOptionsBottomSheet";

/** Only companies with languages to choose from have something in it. */
export const ListsMenu = () => {
  const { showPortal } = usePromisePortal();
  const hasCompanyLanguages = useSelector(selectCompanyLanguages).length > 0;
  // Must stay below both hooks, since React needs the same hooks at each render. The sheet
  // therefore always gets true.
  if (!hasCompanyLanguages) return null;
  return (
    <IconButton
      iconName="dots-vertical"
      accessibilityLabel={t("Options for all lists")}
      onPress={() => showPortal(ListOptionsBottomSheet, { hasCompanyLanguages })}
    />
  );
};
