import { Fragment } from "react";
import { BottomSheet } from "../BottomSheet";
import { Divider } from "../Divider";
import type { IconName } from "../icon/Icon";
import type { PopupProps } from "../portal/host";

export interface MenuOption {
  readonly text: string;
  readonly onPress?: () => void;
  readonly iconName?: IconName;
  readonly iconColor?: string;
  readonly iconSize?: number;
  readonly disabled?: boolean;
  /** For an option that is one of several choices: whether it is the chosen one. Only a menu shows it, not a sheet. */
  readonly isChecked?: boolean;
  /** A line follows the option. */
  readonly trailingDivider?: boolean;
}

interface Props extends PopupProps {
  readonly accessibilityLabel: string;
  readonly overlayAccessibilityLabel: string;
  readonly options: readonly MenuOption[];
}

export const MenuOptionsSheet = ({
  accessibilityLabel,
  overlayAccessibilityLabel,
  options,
  open,
  requestClose,
  cancel,
}: Props) => (
  <BottomSheet
    accessibilityLabel={accessibilityLabel}
    overlayAccessibilityLabel={overlayAccessibilityLabel}
    visible={open}
    onClose={cancel}
    renderContent={() =>
      options.map(({ text, iconName, iconColor, disabled, trailingDivider, onPress }, index) => (
        <Fragment key={`${text}-${index}`}>
          <BottomSheet.RowItem
            text={text}
            iconName={iconName}
            iconColor={iconColor}
            disabled={disabled}
            onPress={() => {
              onPress?.();
              requestClose();
            }}
          />
          {trailingDivider && <Divider />}
        </Fragment>
      ))
    }
  />
);
