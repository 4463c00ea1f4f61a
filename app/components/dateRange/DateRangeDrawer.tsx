import { type ComponentProps, useState } from "react";
import { type DateTime, fromSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { Drawer } from "../Drawer";
import type { PopupProps } from "../portal/host";
import { DateRangePicker } from "./DateRangePicker";

interface Props
  extends PopupProps<readonly number[]>, Pick<ComponentProps<typeof DateRangePicker>, "keepsStart"> {
  // Unix seconds.
  readonly startDate: number;
  readonly endDate: number;
  /** The earliest day that can be chosen. */
  readonly maxStartDate: number;
  readonly maxEndDate: number;
}

/** Any days within limits. Every way of closing it answers with the start and the end that are marked. */
export const DateRangeDrawer = ({
  startDate,
  endDate,
  maxStartDate,
  maxEndDate,
  keepsStart,
  open,
  requestClose,
  cancel,
  complete,
}: Props) => {
  const [[start, end], setRange] = useState<readonly (DateTime | undefined)[]>(() => [
    fromSeconds(startDate),
    fromSeconds(endDate),
  ]);
  const finish = () => {
    if (!start) return cancel();
    complete([start.unix(), (end ?? start.endOf("day")).unix()]);
  };
  return (
    <Drawer visible={open} onClose={finish}>
      <Drawer.Header title={t("Date Range")} closeIcon="arrow-left" onClose={requestClose} />
      <DateRangePicker
        startDate={start}
        endDate={end}
        maxStartDate={fromSeconds(maxStartDate)}
        maxEndDate={fromSeconds(maxEndDate)}
        keepsStart={keepsStart}
        onChange={setRange}
      />
      <Drawer.FooterButton text={t("Done")} onPress={requestClose} />
    </Drawer>
  );
};
