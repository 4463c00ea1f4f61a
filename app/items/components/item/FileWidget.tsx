/*
 * Shows an information button for an item's file and opens FileViewModal with that file when it is
 * pressed. The fragment asks for the fields that the dialog starts from, including the name used
 * in the label.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { graphql } from "react-relay";
import { Icon, Touchable, usePromisePortal } from "../../../components";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";
import type { ItemResultRecord } from "../records/itemResultRecord";
import { FileViewModal } from "./FileViewModal";

graphql`
  fragment FileWidget_itemResult on ItemResult {
    itemTemplate {
      companyFile {
        id
        name
        fileExtension
        fileURI
        html
        width
        height
      }
    }
  }
`;

/** A picture, film or document that explains an item. */
type ItemFile = NonNullable<ItemResultRecord["itemTemplate"]>["companyFile"];

interface Props {
  readonly file: ItemFile;
  readonly style?: StyleProp<ViewStyle>;
}

/** Opens the file that explains an item. */
export const FileWidget = ({ file, style }: Props) => {
  const { colors } = useAppTheme();
  const { showPortal } = usePromisePortal();
  // Callers may pass the template's companyFile as it is, even when there is none. The return
  // stands below the hooks, so their order holds when a file appears later.
  if (!file) return null;
  return (
    <Touchable
      aria-label={t("Show %{name}", { name: file.name ?? t("File") })}
      onPress={() => showPortal(FileViewModal, { fileInfo: file })}
      style={[styles.button, style]}
    >
      <Icon name="information" color={colors.primary} />
    </Touchable>
  );
};

/**
 * The icon is smaller than the button; the 48 by 48 box gives a finger enough to hit.
 */
const styles = StyleSheet.create({
  button: { width: 48, height: 48, alignItems: "center", justifyContent: "center" },
});
