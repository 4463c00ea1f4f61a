import { useState } from "react";
import { FAB } from "./FAB";
import type { IconName } from "./icon/Icon";
import { useAppTheme } from "./theme";

interface Action<Id> {
  readonly id: Id;
  readonly icon: IconName;
  readonly label: string;
}

interface Props<Id> {
  readonly actions: readonly Action<Id>[];
  readonly onPress: (id: Id) => void;
}

/** A floating button that opens into a short list of actions, which are told apart by their ids. */
export const ActionMenu = <Id,>({ actions, onPress }: Props<Id>) => {
  const { colors } = useAppTheme();
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  return (
    <FAB.Group
      open={isMenuOpen}
      onStateChange={({ open }) => setIsMenuOpen(open)}
      icon={isMenuOpen ? "close" : "plus"}
      color={colors.white1}
      fabStyle={{ backgroundColor: colors.blue500 }}
      actions={actions.map(({ id, icon, label }) => ({
        icon,
        label,
        color: colors.gray800,
        onPress: () => onPress(id),
      }))}
    />
  );
};
