import { Text } from "../../../components";
import { t } from "../../../core/translator";
import { ShiftSummaryCard, ShiftSummaryCardDetails } from "../../components/ShiftSummaryCard";
import { ShiftStatus } from "../../enums";
import type { FormattedShift } from "../../model/records";

const DETAILS = {
  [ShiftSummaryCardDetails.Duration]: true,
  [ShiftSummaryCardDetails.Role]: true,
  [ShiftSummaryCardDetails.Stations]: true,
};

interface Props {
  /** Null once the shift was taken off the schedule. */
  readonly shift: FormattedShift | null;
  readonly onPress?: () => void;
}

/** A shift of a request. The card doesn't show the request's status, since the screen does. */
export const RequestedShiftCard = ({ shift, onPress }: Props) =>
  shift ? (
    <ShiftSummaryCard
      shift={{ ...shift, cardStatus: ShiftStatus.Scheduled }}
      detailsToShow={DETAILS}
      showDate
      onPress={onPress}
    />
  ) : (
    <Text>{t("This shift is no longer on the schedule.")}</Text>
  );
