import { QuickReasonResponseChips } from "../QuickReasonResponseChips";
import { ReasonInput } from "../ReasonInput";

interface Props {
  readonly chipOptions: readonly string[];
  readonly error: string | undefined;
  readonly onChange: (reason: string) => void;
  readonly placeholder: string;
  readonly value: string;
}

/** A reason in the person's own words, or a usual one. */
export const ReasonOptions = ({ chipOptions, ...reason }: Props) => (
  <>
    <ReasonInput {...reason} />
    {reason.value === "" && <QuickReasonResponseChips options={chipOptions} onChipPress={reason.onChange} />}
  </>
);
