/*
 * Wraps the shared text field for entering a reason of several lines, while the value stays with
 * the caller.
 */
import { TextInput } from "../../components";
import { t } from "../../core/translator";

interface Props {
  readonly value: string;
  readonly onChange: (reason: string) => void;
  readonly placeholder?: string;
  readonly title?: string;
  /**
   * An empty string counts as no error.
   */
  readonly error?: string;
  readonly isReadOnly?: boolean;
}

/**
 * The field itself stops input at this many characters, so no message about the length is needed.
 */
const MAX_LENGTH = 300;

/** Asks people why they want something. */
export const ReasonInput = ({
  value,
  onChange,
  placeholder,
  title = t("Reason"),
  error,
  isReadOnly = false,
}: Props) => (
  <TextInput
    label={title}
    aria-label={t("Reason input")}
    value={value}
    onChangeText={onChange}
    placeholder={placeholder}
    error={error || null}
    editable={!isReadOnly}
    maxLength={MAX_LENGTH}
    multiline
    submitBehavior="blurAndSubmit"
    returnKeyType="done"
  />
);
