import { type ReactNode, useState } from "react";
import type { IconName } from "../../../components";
import { type DateTime, fromSeconds, now } from "../../../core/time";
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
  itemResult: { resultDouble: saved },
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
  const [chosen, setChosen] = useState<DateTime | null>(null);
  const label = saved == null ? emptyText : fromSeconds(saved).format(format);
  return (
    <>
      <ItemTypeButton
        leadingIcon={icon}
        label={label}
        accessibilityLabel={`${promptText} ${label}`}
        aria-busy={isSaving}
        outlined={saved == null}
        disabled={isReadOnly}
        onPress={() => setChosen(saved == null ? now() : fromSeconds(saved))}
      />
      <ItemTypeModal
        visible={chosen !== null}
        closeModal={() => setChosen(null)}
        modalHeader={promptText}
        onComplete={() => {
          setChosen(null);
          commit({ resultDouble: chosen?.startOf(unit).unix() });
        }}
      >
        {chosen && renderPicker(chosen, setChosen)}
      </ItemTypeModal>
    </>
  );
};
