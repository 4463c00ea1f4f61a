/*
 * Draws the app bar of the library with its title, back arrow and buttons. Searching needs an open
 * library, and adding media also needs the right to manage the location.
 */
import { useSelector } from "react-redux";
import { usePromisePortal } from "../../components";
import { AppBar } from "../../components/AppBar";
import { openOrTell } from "../../components/openOrTell";
import { t } from "../../core/translator";
import { selectIsLocationAdminAndUp } from "../../state/auth/personAuth";

interface Props {
  /** Of the open folder. */
  readonly title?: string;
  readonly onBack?: () => void;
  readonly openSearchModal?: () => void;
  /** The library is closed here. */
  readonly actionsDisabled?: boolean;
}

export const InfoHeader = ({ title, onBack, openSearchModal, actionsDisabled = false }: Props) => {
  const { showPortalAsync } = usePromisePortal();
  // The hook stands first in the condition so that it runs on every render. Behind
  // `!actionsDisabled &&` it would be skipped at times, which React doesn't allow.
  const canAdd = useSelector(selectIsLocationAdminAndUp) && !actionsDisabled;
  const addMedia = async () => {
    // Imported on press, so the header doesn't load the media code up front.
    const { openAddMediaSheet } = await import("./openAddMediaSheet");
    await openAddMediaSheet(showPortalAsync);
  };
  // Without a title this is the top of the library, so there is no arrow.
  return (
    <AppBar title={title || t("Library")} numberOfLines={1} onBackButtonPressed={title ? onBack : undefined}>
      {canAdd && (
        <AppBar.ActionButton
          iconName="plus"
          accessibilityLabel={t("Add media")}
          onPress={() => void openOrTell(addMedia)}
        />
      )}
      {!actionsDisabled && (
        <AppBar.ActionButton iconName="magnify" accessibilityLabel={t("Search")} onPress={openSearchModal} />
      )}
    </AppBar>
  );
};
