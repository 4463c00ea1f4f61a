/*
 * Shows a menu with an edit and a delete entry at the given anchor. It holds no state: the parent
 * decides through `isMenuVisible` whether it is open, and has to set that to false in `onClose`.
 */
import type { ReactNode } from "react";
import { Icon } from "../../../components";
import { ContextMenu } from "../../../components/Menu";
import { t } from "../../../core/translator";

interface Props {
  readonly anchor: ReactNode;
  readonly isMenuVisible: boolean;
  readonly onClose: () => void;
  /**
   * Called on its own; this component doesn't call `onClose` along with it. The same goes for
   * deleting.
   */
  readonly onEditMenuItemPress: () => void;
  readonly onDeleteMenuItemPress: () => void;
}

export const TimeOffRequestActionMenu = ({
  anchor,
  isMenuVisible,
  onClose,
  onEditMenuItemPress,
  onDeleteMenuItemPress,
}: Props) => (
  <ContextMenu
    visible={isMenuVisible}
    onDismiss={onClose}
    accessibilityLabel={t("Time off request")}
    anchor={anchor}
  >
    <ContextMenu.Item title={t("Edit")} leadingIcon={<Icon name="pencil" />} onPress={onEditMenuItemPress} />
    <ContextMenu.Item
      title={t("Delete")}
      leadingIcon={<Icon name="trash-can-outline" />}
      onPress={onDeleteMenuItemPress}
    />
  </ContextMenu>
);
