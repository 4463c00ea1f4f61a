/*
 * Shows the selected option on a chip and opens a menu of options from it. The component keeps
 * just the menu's open state; the selection belongs to the caller, who gets the chosen option
 * through onSelect and passes the new one back as selected.
 */
import { type ReactNode, useState } from "react";
import { Icon } from "../../../components";
import { ContextMenu } from "../../../components/Menu";
import { t } from "../../../core/translator";
import { InputChip } from "./InputChip";
import { InputField } from "./InputField";

export interface SelectOption {
  readonly id: string;
  readonly name: string;
  readonly icon?: ReactNode;
}

/**
 * The selected option may be partial: its name is enough for the chip, but the check mark in the
 * menu needs its id.
 */
interface Props {
  readonly label: string;
  readonly options: readonly SelectOption[];
  readonly selected?: Partial<SelectOption>;
  readonly onSelect: (option: SelectOption) => void;
}

/** A row with a menu of options. */
export const SelectInput = ({ label, options, selected, onSelect }: Props) => {
  // The row gets no setActive, so the chip is what opens the menu.
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <InputField label={label} isActive={false} isStop={false}>
      <ContextMenu
        visible={isOpen}
        onDismiss={close}
        accessibilityLabel={label}
        anchor={
          <InputChip
            text={selected?.name || t("Select")}
            hasValue={Boolean(selected?.name)}
            icon={selected?.icon}
            onPress={() => setIsOpen(true)}
          />
        }
      >
        {options.map((option) => (
          <ContextMenu.Item
            key={option.id}
            title={option.name}
            leadingIcon={option.icon}
            trailingIcon={option.id === selected?.id && <Icon name="check" />}
            selected={option.id === selected?.id}
            onPress={() => {
              // The menu closes whichever option is pressed. Pressing the one already selected
              // calls onSelect too.
              close();
              onSelect(option);
            }}
          />
        ))}
      </ContextMenu>
    </InputField>
  );
};
