import type { ReactNode } from "react";
import { Icon, IconButton, type IconName } from "../../../components";
import { ContextMenu } from "../../../components/Menu/ContextMenu";
import { useAppTheme } from "../../../components/theme";
import { t } from "../../../core/translator";

interface Props {
  readonly open: boolean;
  readonly onSetMenuVisible: (visible: boolean) => void;
  readonly buttonLabel?: string;
  /** The options, drawn only while the menu is open: a long list has many menus. */
  readonly children: ReactNode;
}

/** The button at the end of an item's row, and the menu beside it. */
export const ItemMenuComponent = ({
  open,
  onSetMenuVisible,
  buttonLabel = t("Item menu button"),
  children,
}: Props) => {
  const { colors } = useAppTheme();
  return (
    <ContextMenu
      visible={open}
      onDismiss={() => onSetMenuVisible(false)}
      accessibilityLabel={t("Item menu")}
      anchor={
        <IconButton
          iconName="dots-vertical"
          size={24}
          color={colors.textMuted}
          accessibilityLabel={buttonLabel}
          onPress={() => onSetMenuVisible(true)}
        />
      }
    >
      {children}
    </ContextMenu>
  );
};

interface OptionProps {
  readonly text: string;
  readonly icon: IconName;
  readonly onPress: () => void;
}

export const ItemMenuOption = ({ text, icon, onPress }: OptionProps) => {
  const { colors } = useAppTheme();
  return (
    <ContextMenu.Item
      title={text}
      leadingIcon={<Icon name={icon} size={24} color={colors.textMuted} />}
      onPress={onPress}
    />
  );
};
