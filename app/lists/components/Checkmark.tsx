/*
 * Draws an item's answer as a checkbox and passes each press to `commit`; it has no state of its
 * own, so the tick follows `resultDouble`.
 */
import { useAppTheme } from "../../components/theme";
import type { ItemControlProps } from "./itemChange";
import { ListItemButton } from "./ItemButton";

export const Checkmark = ({ resultDouble, prompt, isReadOnly, isSaving, commit }: ItemControlProps) => {
  const { colors } = useAppTheme();
  // Anything but 1 counts as unchecked. Pressing a checked box commits null, which takes the
  // answer away.
  const isChecked = resultDouble === 1;
  return (
    <ListItemButton
      kind="checkbox"
      leadingIcon="check-bold"
      accessibilityLabel={prompt}
      color={colors.green700}
      isChecked={isChecked}
      isBusy={isSaving}
      disabled={isReadOnly}
      onPress={() => commit({ resultDouble: isChecked ? null : 1 })}
    />
  );
};
