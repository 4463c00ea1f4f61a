/*
 * Shows a value, or a list of values, in a drawer for debugging. Each entry gets its own
 * expandable block, so a long one can be opened while the others stay short.
 */
import { StyleSheet } from "react-native";
import { Divider } from "../../components/Divider";
import { Drawer } from "../../components/Drawer";
import type { PopupProps } from "../../components/portal/host";
import { useAppTheme } from "../../components/theme";
import { TextItemWithShowMore } from "./TextItemWithShowMore";

/** Lines of each entry until somebody wants more. */
const MAX_LINES = 10;

interface Props extends PopupProps {
  readonly title: string;
  /** A text or any other value, or a list of entries. */
  readonly text: unknown;
}

export const DebugTextDrawer = ({ open, cancel, requestClose, title, text }: Props) => {
  const { colors } = useAppTheme();
  // An array is spread into its entries, so an empty one leaves the drawer without content.
  // Anything else becomes a single entry.
  const entries: readonly unknown[] = Array.isArray(text) ? text : [text];
  // Lines separate neighbours only: of three entries, the first two get one.
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header title={title} onClose={requestClose} />
      <Divider />
      <Drawer.Content>
        {entries.map((entry, index) => (
          <TextItemWithShowMore
            key={index}
            text={entry}
            maxLines={MAX_LINES}
            style={index < entries.length - 1 && [styles.entry, { borderColor: colors.divider }]}
          />
        ))}
      </Drawer.Content>
    </Drawer>
  );
};

const styles = StyleSheet.create({ entry: { paddingBottom: 16, borderBottomWidth: 1 } });
