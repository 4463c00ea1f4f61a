import { Fragment } from "react";
import { BottomSheet } from "../BottomSheet";
import { Divider } from "../Divider";
import type { PopupProps } from "../portal/host";
import type { MenuOption } from "./MenuButton";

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
