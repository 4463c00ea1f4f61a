import { DateRangePicker } from "../../../components/dateRange/DateRangePicker";
import { Drawer } from "../../../components/Drawer";
import type { DateTime } from "../../../core/time";
import { t } from "../../../core/translator";

interface Props {
  readonly dateMoment: DateTime;
  readonly isOpen: boolean;
  /** The first and the last day that can be chosen. */
  readonly maxStartDate: DateTime;
  readonly maxEndDate: DateTime;
  readonly onClose: () => void;
  readonly setDateMoment: (day: DateTime) => void;
  readonly title?: string;
}

/** A calendar in a drawer, which closes once a day is chosen. */
export const DatePickerDrawer = ({
  dateMoment,
  isOpen,
  maxStartDate,
  maxEndDate,
  onClose,
  setDateMoment,
  title = t("Select date"),
}: Props) => (
  <Drawer visible={isOpen} onClose={onClose} accessibilityLabel={t("Date picker drawer")}>
    <Drawer.Header title={title} closeIcon="arrow-left" onClose={onClose} />
    <DateRangePicker
      isSingleDayPicker
      startDate={dateMoment}
      maxStartDate={maxStartDate}
      maxEndDate={maxEndDate}
      onChange={([day]) => {
        if (day) setDateMoment(day.startOf("day"));
        onClose();
      }}
    />
  </Drawer>
);
