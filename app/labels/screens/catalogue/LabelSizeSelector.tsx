/*
 * Shows the chosen paper size as a field that opens a menu of the sizes found in the printer
 * status map. The size and the map live in the Redux store; only whether the menu is open is kept
 * here. Choosing an option dispatches the new size, and the field shows it once the selector reads
 * it back.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useDispatch, useSelector } from "react-redux";
import {
  type AppTheme,
  Icon,
  layoutMetrics,
  Text,
  Touchable,
  useDynamicStyleSheet,
} from "../../../components";
import { ContextMenu } from "../../../components/Menu";
import { compareNaturally } from "../../../core/text/naturalOrder";
import { t } from "../../../core/translator";
import { selectUtilityLabelSize, updateUtilityLabelSize } from "../../../peripherals/state/printers";
import { selectPrinterStatusMap } from "../../../peripherals/state/printersBySize";

/** Chooses the paper for labels without a size of their own. */
export const LabelSizeSelector = () => {
  const dispatch = useDispatch();
  const styles = useDynamicStyleSheet(sheet);
  const [isOpen, setIsOpen] = useState(false);
  const size = useSelector(selectUtilityLabelSize);
  // The map's keys are the sizes. They are listed and sorted outside the selector, which would
  // otherwise give useSelector a new array, and so cause a new render, after unrelated actions.
  const sizes = Object.keys(useSelector(selectPrinterStatusMap)).toSorted(compareNaturally);
  // Without sizes the field only says so: it is disabled and loses its second line and its arrow.
  const title = sizes.length > 0 ? t("Utility label size") : t("No printers configured");
  // The stored size may be one that isn't in the map. The field still shows it beside the other
  // sizes, but no option is marked as selected.
  const field = (
    <Touchable
      aria-label={size ? `${title}: ${size}` : title}
      disabled={sizes.length === 0}
      onPress={() => setIsOpen(true)}
      style={styles.field}
    >
      <View style={styles.texts}>
        <Text variant="caption" style={styles.title}>
          {title}
        </Text>
        {sizes.length > 0 && <Text>{size || t("Choose a size")}</Text>}
      </View>
      {sizes.length > 0 && <Icon name="menu-down" size={24} />}
    </Touchable>
  );
  return (
    <View style={styles.place}>
      <ContextMenu
        visible={isOpen}
        onDismiss={() => setIsOpen(false)}
        accessibilityLabel={title}
        anchor={field}
      >
        {sizes.map((option) => (
          <ContextMenu.Item
            key={option}
            title={option}
            selected={option === size}
            onPress={() => {
              dispatch(updateUtilityLabelSize(option));
              setIsOpen(false);
            }}
          />
        ))}
      </ContextMenu>
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    place: { padding: 8, maxWidth: 320 },
    field: {
      minHeight: layoutMetrics.inputHeight,
      flexDirection: "row",
      alignItems: "center",
      paddingHorizontal: 16,
      paddingVertical: 6,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: layoutMetrics.borderRadius.sm,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1 },
    title: { color: colors.textMuted },
  });
