/*
 * Shows the stored logbook filter and changes it. It keeps no draft of its own: the date section
 * and both chip rows draw the values from the store and dispatch an action for a choice, and the
 * selector then brings the new value back. Closing the drawer therefore has nothing to save or
 * undo.
 */
import { useDispatch, useSelector } from "react-redux";
import { Button, Divider, type PopupProps } from "../../components";
import { ChipRow } from "../../components/ChipRow";
import { DateRangeSection } from "../../components/dateRange/DateRangeSection";
import { Drawer } from "../../components/Drawer";
import { t } from "../../core/translator";
import {
  resetLogbookFilter,
  selectLogbookFilter,
  updateLogbookDateRangeFilter,
  updateLogbookFlagStatusFilter,
  updateLogbookReadStatusFilter,
} from "../state/logbook";

/** The filter of the logbook. Each choice is applied at once. */
export const LogbookFilterDrawer = ({ open, requestClose, cancel }: PopupProps) => {
  const dispatch = useDispatch();
  const { logbookDateRange, logbookFlagStatusFilter, logbookReadStatusFilter } =
    useSelector(selectLogbookFilter);
  const [from, to] = logbookDateRange;
  // The reducer answers the reset with the whole standard filter, so this also empties the search
  // string, which has no control in this drawer.
  const reset = () => {
    dispatch(resetLogbookFilter());
    // The range is set again, since the stored default may be from days ago.
    dispatch(updateLogbookDateRangeFilter());
  };
  // In the chip rows "NONE" and "BOTH" stand for no restriction, and selectIsLogbookFiltered
  // counts them as unfiltered. `as const` keeps the literal types, so that a chosen value fits the
  // parameter of its action.
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title={t("Filter")}
        onClose={requestClose}
        rightItem={
          <Button asLink onPress={reset}>
            {t("Reset")}
          </Button>
        }
      />
      <Divider />
      <Drawer.Content style={CONTENT}>
        <DateRangeSection
          from={from}
          to={to}
          setSelectedDateRange={(start, end) => dispatch(updateLogbookDateRangeFilter([start, end]))}
        />
        <ChipRow
          caption={t("Flag Status")}
          options={[
            { value: "NONE" as const, label: t("All") },
            { value: "FLAGGED" as const, label: t("Flagged") },
            { value: "RESOLVED" as const, label: t("Resolved") },
          ]}
          checkIsSelected={(value) => value === logbookFlagStatusFilter}
          onChange={(value) => dispatch(updateLogbookFlagStatusFilter(value))}
        />
        <ChipRow
          caption={t("Read Status")}
          options={[
            { value: "BOTH" as const, label: t("Both") },
            { value: "UNREAD" as const, label: t("Unread") },
            { value: "READ" as const, label: t("Read") },
          ]}
          checkIsSelected={(value) => value === logbookReadStatusFilter}
          onChange={(value) => dispatch(updateLogbookReadStatusFilter(value))}
        />
      </Drawer.Content>
    </Drawer>
  );
};

/**
 * Declared once outside the component, so each render passes the same object. It may stand below
 * its use because the component's body runs only after the module has been evaluated.
 */
const CONTENT = { padding: 0, paddingBottom: 16, gap: 0 };
