/*
 * Shows one chosen shift in full and tells the opener, once the drawer closes, whether to take it
 * out of the request. Nothing is removed here: the button only sets a flag, and onClose passes
 * that flag to complete.
 */
import { useState } from "react";
import { Button, type PopupProps } from "../../../components";
import { Drawer } from "../../../components/Drawer";
import { t } from "../../../core/translator";
import { ShiftSummaryCard, ShiftSummaryCardDetails } from "../../components/ShiftSummaryCard";
import type { FormattedShift } from "../../model/records";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";
import { getAssignee } from "./assignee";

interface Props extends PopupProps<{ readonly shouldRemoveShift: boolean }> {
  readonly shift: FormattedShift;
  /** The shift can't be taken out of the request. */
  readonly readonly?: boolean;
}

/**
 * Built from the enum's values, so a detail added to ShiftSummaryCardDetails is switched on here
 * without a change.
 */
const DETAILS = Object.fromEntries(Object.values(ShiftSummaryCardDetails).map((detail) => [detail, true]));

/** The shift that somebody has chosen for a request, which they can take out again. */
export const SelectedShiftDrawer = ({ shift, readonly = false, open, requestClose, complete }: Props) => {
  const multiLocationSchedulingProps = useMultiLocationScheduling();
  // Stays false unless the remove button is pressed, so closing from the header reports that the
  // shift is kept. With readonly there is no button, and the answer is false every time.
  const [shouldRemoveShift, setShouldRemoveShift] = useState(false);
  const remove = () => {
    setShouldRemoveShift(true);
    requestClose();
  };
  return (
    <Drawer visible={open} onClose={() => complete({ shouldRemoveShift })}>
      <Drawer.Header title={t("Selected shift")} onClose={requestClose} />
      <Drawer.Content>
        <ShiftSummaryCard
          shift={shift}
          detailsToShow={DETAILS}
          assignee={getAssignee(shift)}
          showDate
          multiLocationSchedulingProps={multiLocationSchedulingProps}
        />
        {!readonly && (
          <Button type="red" outlined icon="trash-can-outline" onPress={remove}>
            {t("Remove from request")}
          </Button>
        )}
      </Drawer.Content>
    </Drawer>
  );
};
