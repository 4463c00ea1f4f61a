/*
 * Draws an icon button for the labels of a checklist item and opens them in a drawer. A tap first
 * loads the drawer's code and then shows it with nothing but the labels' ids, from which the
 * drawer fetches the rest itself.
 */
import { StyleSheet } from "react-native";
import { graphql } from "react-relay";
import { Icon, Touchable, usePromisePortal } from "../../components";
import { openOrTell } from "../../components/openOrTell";
import { useAppTheme } from "../../components/theme";
import { t } from "../../core/translator";

// Relay's compiler reads this text, so that queries can spread the fragment. The component takes
// the labels as a plain prop.
graphql`
  fragment LabelsButton_itemResult on ItemResult {
    itemTemplate {
      labels {
        id
      }
    }
  }
`;

interface Props {
  /** The labels of an item in a checklist. */
  readonly labels?: readonly { readonly id: string }[] | null;
}

/** Lets somebody who answers an item print its labels. */
export const LabelsButton = ({ labels }: Props) => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  // Stands after the hooks, which React needs in the same order on each render.
  if (!labels?.length) return null;
  const open = async () => {
    const { LabelsDrawer } = await import("./LabelsDrawer");
    showPortal(LabelsDrawer, { labelIds: labels.map(({ id }) => id) });
  };
  return (
    <Touchable
      testID="label-icon"
      aria-label={t("Labels")}
      onPress={() => void openOrTell(open)}
      style={styles.button}
    >
      <Icon name="label-outline" color={colors.primary} />
    </Touchable>
  );
};

const styles = StyleSheet.create({
  button: { width: 48, height: 48, alignItems: "center", justifyContent: "center" },
});
