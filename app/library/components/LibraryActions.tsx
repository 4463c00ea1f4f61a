/*
 * Offers the search button to everybody and the button for adding media to people who manage the
 * location.
 */
import { useSelector } from "react-redux";
import { IconButton, usePromisePortal } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { t } from "../../core/translator";
import { selectIsLocationAdminAndUp } from "../../state/auth/personAuth";

export const LibraryActions = ({ openSearch }: { readonly openSearch: () => void }) => {
  const { showPortalAsync } = usePromisePortal();
  const addMedia = async () => {
    // Imported on press, so that showing the buttons doesn't need the media code.
    const { openAddMediaSheet } = await import("./openAddMediaSheet");
    await openAddMediaSheet(showPortalAsync);
  };
  // The selector hook comes first in its condition and therefore runs on every render, as hooks
  // must.
  return (
    <>
      {useSelector(selectIsLocationAdminAndUp) && (
        <IconButton
          iconName="plus"
          accessibilityLabel={t("Add media")}
          onPress={() => void openOrTell(addMedia)}
        />
      )}
      <IconButton iconName="magnify" accessibilityLabel={t("Search")} onPress={openSearch} />
    </>
  );
};
