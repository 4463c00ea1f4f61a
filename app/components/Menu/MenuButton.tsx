/*
 * Draws an icon button and offers its options in one of two ways. As a context menu, local state
 * opens it beside the button and the options are drawn here as items. As a bottom sheet, the
 * options are handed to a portal, whose promise tells when it is done. Both ways end in onClose.
 */
import { Fragment, useState } from "react";
import { type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { t } from "../../core/translator";
import { ICON_BUTTON_SIZE } from "../barMetrics";
import { Divider } from "../Divider";
import { Icon, type IconName } from "../icon/Icon";
import { IconButton } from "../IconButton";
import { usePromisePortal } from "../portal/PromisePortal";
import { useAppTheme } from "../theme";
import { ContextMenu } from "./ContextMenu";
import { type MenuOption, MenuOptionsSheet } from "./MenuOptionsSheet";

const MenuButtonTypes = { BOTTOM_SHEET: "BOTTOM_SHEET", CONTEXT_MENU: "CONTEXT_MENU" } as const;

interface Props {
  /**
   * Two options may share a text, since the key of an item also contains its index.
   */
  readonly options: readonly MenuOption[];
  readonly type?: keyof typeof MenuButtonTypes;
  /**
   * Names both the button and the menu that it opens.
   */
  readonly accessibilityLabel?: string;
  readonly overlayAccessibilityLabel?: string;
  readonly iconName?: IconName;
  /** Whether what the menu offers is on, as on other buttons. */
  readonly activated?: boolean;
  /**
   * Also the size of the option icons in the context menu, unless an option has its own iconSize.
   */
  readonly size?: number;
  readonly color?: string;
  /** Called after the menu has closed, with or without a choice. */
  readonly onClose?: () => void;
  readonly style?: StyleProp<ViewStyle>;
}

/** A button that opens a menu, for actions that are seldom needed. */
export const MenuButton = ({
  options,
  type = MenuButtonTypes.CONTEXT_MENU,
  accessibilityLabel = t("Open menu"),
  overlayAccessibilityLabel = t("Close menu"),
  iconName = "dots-vertical",
  activated,
  size = ICON_BUTTON_SIZE,
  color,
  onClose,
  style,
}: Props) => {
  const { colors } = useAppTheme();
  const { showPortalAsync } = usePromisePortal();
  // Used by the context menu alone. For a bottom sheet it stays false, so that ContextMenu draws
  // just its anchor, the button.
  const [isOpen, setIsOpen] = useState(false);
  // Runs after a choice and also when the menu is dismissed, so onClose can't tell the two apart.
  const close = () => {
    setIsOpen(false);
    onClose?.();
  };
  const open = async () => {
    if (type === MenuButtonTypes.CONTEXT_MENU) return setIsOpen(true);
    // Waits until the sheet is done, so that onClose doesn't run while it is still open.
    await showPortalAsync(MenuOptionsSheet, { accessibilityLabel, overlayAccessibilityLabel, options });
    onClose?.();
  };
  return (
    <ContextMenu
      visible={isOpen}
      onDismiss={close}
      accessibilityLabel={accessibilityLabel}
      overlayAccessibilityLabel={overlayAccessibilityLabel}
      anchor={
        <IconButton
          iconName={iconName}
          activated={activated}
          size={size}
          color={color}
          accessibilityLabel={accessibilityLabel}
          onPress={() => void open()}
          style={style}
        />
      }
    >
      {options.map((option, index) => (
        <Fragment key={`${option.text}-${index}`}>
          <ContextMenu.Item
            title={option.text}
            disabled={option.disabled}
            isChecked={option.isChecked}
            leadingIcon={
              option.iconName && (
                <Icon
                  name={option.iconName}
                  size={option.iconSize ?? size}
                  color={option.iconColor ?? colors.textMuted}
                />
              )
            }
            onPress={() => {
              // The option acts before the menu is told to close, so its effects come before
              // onClose. An option without onPress merely closes the menu.
              option.onPress?.();
              close();
            }}
          />
          {option.trailingDivider && <Divider style={styles.divider} />}
        </Fragment>
      ))}
    </ContextMenu>
  );
};

const styles = StyleSheet.create({ divider: { marginVertical: 8 } });
