/*
 * Lets an item be answered with one asset, picked in a drawer. The button shows the saved asset; a
 * press goes through the sign-in of ItemTypeButton, then opens the drawer with the filters of the
 * item's template, and the choice is committed as its id.
 */
import { useStore } from "react-redux";
import { graphql } from "react-relay";
import { usePromisePortal } from "../../../components";
import type { State } from "../../../core/store/state";
import { t } from "../../../core/translator";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { ItemTypeButton } from "../itemParts/ItemTypeButton";
import { AssetInstancesDrawer } from "./AssetInstancesDrawer";
import type { ItemControlProps } from "./types";

// Nothing uses the value of this expression: the Relay compiler reads the fragment from the
// source. Relay wants its name to start with that of the module.
graphql`
  fragment Asset_itemResult on ItemResult {
    resultAssets {
      id
      name
    }
    itemTemplate {
      filterResultByCurrentUserAccess
      filterAssetTemplate {
        id
      }
    }
  }
`;

/** Answers with assets of the location, such as its machines. */
export const Asset = ({
  itemResult,
  itemTemplate,
  promptText,
  isReadOnly,
  isSaving,
  commit,
}: ItemControlProps) => {
  const store = useStore<State>();
  const { showPortalAsync } = usePromisePortal();
  // The result is a list, but only its first asset is shown and preselected.
  const saved = itemResult.resultAssets?.[0];
  const label = saved?.name ?? t("Select Asset");

  const choose = async () => {
    // Read from the store: this press may just have signed somebody in.
    const personId = selectAuthedPersonId(store.getState());
    const { data } = await showPortalAsync(AssetInstancesDrawer, {
      selected: saved?.id,
      personResultIds: itemTemplate.filterResultByCurrentUserAccess && personId ? [personId] : [],
      templateIds: itemTemplate.filterAssetTemplate?.map(({ id }) => id) ?? [],
    });
    // Closing the drawer without a choice keeps the saved answer. A choice is sent as a list of
    // one id.
    if (data) commit({ resultIds: [data.value] });
  };
  return (
    <ItemTypeButton
      leadingIcon="cube-outline"
      label={label}
      accessibilityLabel={`${promptText} ${label}`}
      aria-busy={isSaving}
      outlined={!saved}
      disabled={isReadOnly}
      onPress={() => void choose()}
    />
  );
};
