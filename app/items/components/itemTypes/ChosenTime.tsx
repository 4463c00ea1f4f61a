import { type ReactNode, useState } from "react";
import { type IconName, type PopupProps, usePromisePortal } from "../../../components";
import { useKeptOpen } from "../../../components/useUnsaved";
import { type DateTime, fromChosenDay, fromSeconds, now } from "../../../core/time";
import { ItemTypeButton } from "../itemParts/ItemTypeButton";
import { ItemTypeModal } from "../itemParts/ItemTypeModal";
import type { ItemControlProps } from "./types";

interface Props extends Pick<
  ItemControlProps,
  "itemResult" | "promptText" | "isReadOnly" | "isSaving" | "commit"
> {
  readonly icon: IconName;
  /** Label of the button before there is an answer. */
  readonly emptyText: string;
  /** Format of the answer on the button. */
  readonly format: string;
  /** The answer is stored as the beginning of this day or minute. */
  readonly unit: "day" | "minute";
  readonly renderPicker: (chosen: DateTime, choose: (time: DateTime) => void) => ReactNode;
}

/** A button that shows a day or time, and opens the picker for it. The answer is stored as unix seconds. */
export const ChosenTime = ({
  itemResult: { resultDouble },
  promptText,
  isReadOnly,
  isSaving,
  commit,
  icon,
  emptyText,
  format,
  unit,
  renderPicker,
}: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const read = unit === "day" ? fromChosenDay : fromSeconds;
  const saved = resultDouble == null ? null : read(resultDouble);
  const label = saved?.format(format) ?? emptyText;
  const choose = async () => {
    const { data } = await showPortalAsync(ChoosingTime, { saved, promptText, renderPicker });
    if (data) commit({ resultDouble: data.startOf(unit).unix() });
  };
  return (
    <ItemTypeButton
      leadingIcon={icon}
      label={label}
      accessibilityLabel={`${promptText} ${label}`}
      aria-busy={isSaving}
      outlined={!saved}
      disabled={isReadOnly}
      onPress={() => void choose()}
    />
  );
};

interface ChoosingProps extends PopupProps<DateTime>, Pick<Props, "promptText" | "renderPicker"> {
  readonly saved: DateTime | null;
}

const ChoosingTime = ({ saved, promptText, renderPicker, open, cancel, complete }: ChoosingProps) => {
  const [first] = useState(() => saved ?? now());
  const [chosen, setChosen] = useState(first);
  useKeptOpen(chosen !== first);
  return (
    <ItemTypeModal
      visible={open}
      closeModal={cancel}
      modalHeader={promptText}
      onComplete={() => complete(chosen)}
    >
      {renderPicker(chosen, setChosen)}
    </ItemTypeModal>
  );
};
