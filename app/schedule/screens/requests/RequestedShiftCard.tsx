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
  /** Null once it has been taken off the schedule. */
  readonly shift: FormattedShift | null;
  readonly onPress?: () => void;
}

/** A shift that a request is about. How the request stands is told elsewhere on the screen. */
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
