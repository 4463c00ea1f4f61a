/*
 * Keeps the typed number as text, checks it and turns it into a day. While typing, only the form
 * of the number is checked; the template's range is checked on saving. The value reaches `onSave`
 * only after both checks, and then the dialog completes.
 */
import { useState } from "react";
import { Button, focusAtOnce, type PopupProps, TextInput } from "../../../components";
import { Modal } from "../../../components/Modal";
import { isWhole, keepNumeric } from "../../../core/numbers/numberText";
import { now } from "../../../core/time";
import { t } from "../../../core/translator";
import { type DurationDateFields, getDaysFromToday } from "../state/durationDate";
import { validateDay } from "./validateDay";

interface Props extends Pick<PopupProps, "cancel" | "complete"> {
  readonly value: DurationDateFields;
  readonly onSave: (value: DurationDateFields) => void;
}

/** Room for the system's keyboard. */
const KEYBOARD_HEIGHT = 440;

/** Asks for a number of days from today. Past days begin with a minus sign. */
export const DateValueEditModal = ({ cancel, complete, value, onSave }: Props) => {
  // The initial number is worked out once, so later changes of `value` don't overwrite what is
  // being typed.
  const [text, setText] = useState(() => String(getDaysFromToday(value.current)));
  const [error, setError] = useState<string>();
  const change = (typed: string) => {
    const entered = keepNumeric(typed).trim();
    setText(entered);
    setError(isWhole(entered) ? undefined : t("Whole numbers only"));
  };
  const save = () => {
    const days = Number.parseInt(text, 10);
    // `parseInt` alone isn't enough: it would read "2.5" as 2.
    if (Number.isNaN(days) || !isWhole(text)) return;
    // Counts from today and not from the day chosen before, so 3 is the start of the day three
    // days ahead and -1 is the start of yesterday.
    const current = now().add(days, "day").startOf("day").unix();
    const reason = validateDay(current, value);
    // Also clears an earlier message if the day is allowed. With a reason, the dialog stays open
    // for another try.
    setError(reason);
    if (reason) return;
    onSave({ ...value, current });
    complete();
  };
  return (
    <Modal visible onDismiss={cancel} offsetHeight={KEYBOARD_HEIGHT}>
      <Modal.Header title={t("Enter number of days")} onClosePress={cancel} />
      <Modal.Content>
        <TextInput
          ref={focusAtOnce}
          label={t("Days")}
          inputMode="numeric"
          selectTextOnFocus
          value={text}
          error={error}
          onChangeText={change}
          submitBehavior="submit"
          onSubmitEditing={save}
        />
      </Modal.Content>
      <Modal.Footer>
        <Button asLink onPress={cancel}>
          {t("Cancel")}
        </Button>
        <Button onPress={save}>{t("Save")}</Button>
      </Modal.Footer>
    </Modal>
  );
};
