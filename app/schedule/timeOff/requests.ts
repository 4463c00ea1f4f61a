import type { AppTheme, IconName } from "../../components";
import { nowInSeconds } from "../../core/time";
import { t } from "../../core/translator";
import { stringifyQuery } from "../../router/queryString";
import { ScheduleAvailabilityType, ScheduleEventRequestStatusType } from "../enums";
import { areTimestampsOnSameDay } from "../model/dates";
import { SCHEDULING_ROUTES } from "../paths";
import { getLastMoment } from "./span";

type Maybe<T> = T | null | undefined;

interface Person {
  readonly id: string;
  readonly firstName?: Maybe<string>;
  readonly lastName?: Maybe<string>;
}

/** The record of the server. */
interface ScheduleAvailability {
  readonly id: string;
  readonly type?: Maybe<string>;
  readonly status?: Maybe<string>;
  /** Null until a manager has decided. */
  readonly isApproved?: Maybe<boolean>;
  readonly allDay?: Maybe<boolean>;
  readonly startTimestamp?: Maybe<number>;
  readonly endTimestamp?: Maybe<number>;
  readonly reason?: Maybe<string>;
  readonly approvedTimestamp?: Maybe<number>;
  readonly approver?: Maybe<Person>;
  readonly approverReason?: Maybe<string>;
  readonly person?: Maybe<Person>;
  readonly locations?: Maybe<readonly { readonly id: string; readonly name?: Maybe<string> }[]>;
}

export interface TimeOffRequest extends Omit<
  ScheduleAvailability,
  "id" | "reason" | "startTimestamp" | "endTimestamp" | "locations"
> {
  readonly scheduleAvailabilityId: string;
  readonly startTimestamp: number;
  readonly endTimestamp: number;
  readonly submitterReason: Maybe<string>;
  readonly locations: NonNullable<ScheduleAvailability["locations"]>;
  readonly cardColor: string;
  readonly iconName: IconName;
  readonly isFinished: boolean;
  readonly isSingleDay: boolean;
}

const getAvailabilityColor = (isApproved: Maybe<boolean>, { colors }: AppTheme): string => {
  if (isApproved == null) return colors.primary;
  return isApproved ? colors.green500 : colors.red500;
};

const getIconName = (isApproved: Maybe<boolean>): IconName => {
  if (isApproved == null) return "clock";
  return isApproved ? "thumb-up" : "thumb-down-outline";
};

export const getReadableTimeOffStatus = (status: Maybe<string>): string => {
  if (status === ScheduleEventRequestStatusType.APPROVED) return t("Approved");
  return status === ScheduleEventRequestStatusType.DENIED ? t("Request denied") : t("Pending review...");
};

const isOver = ({ endTimestamp }: Pick<TimeOffRequest, "endTimestamp">): boolean =>
  endTimestamp < nowInSeconds();

const format = (
  { id, reason, startTimestamp, endTimestamp, locations, ...rest }: ScheduleAvailability,
  theme: AppTheme,
): TimeOffRequest => {
  const span = { startTimestamp: startTimestamp ?? 0, endTimestamp: endTimestamp ?? 0 };
  return {
    ...rest,
    ...span,
    scheduleAvailabilityId: id,
    submitterReason: reason,
    locations: locations ?? [],
    cardColor: getAvailabilityColor(rest.isApproved, theme),
    iconName: getIconName(rest.isApproved),
    isFinished: isOver(span),
    isSingleDay: areTimestampsOnSameDay(span.startTimestamp, getLastMoment(span)),
  };
};

/** Takes only the requests for time off, as the records also tell when somebody can work. */
export const formatRawAvailabilitiesData = (
  records: Maybe<readonly ScheduleAvailability[]>,
  theme: AppTheme,
): readonly TimeOffRequest[] =>
  (records ?? [])
    .filter(({ type }) => type === ScheduleAvailabilityType.Timeoff)
    .map((record) => format(record, theme));

interface CardPress {
  readonly push: (path: string, state?: object) => void;
  readonly timeOffRequest: TimeOffRequest;
  /** The person for whom a manager acts. */
  readonly proxyModeForPersonId?: Maybe<string>;
}

export const onRequestCardPress = ({ push, timeOffRequest, proxyModeForPersonId }: CardPress): void => {
  const { scheduleAvailabilityId, startTimestamp, endTimestamp } = timeOffRequest;
  const query = stringifyQuery({
    tradeRequestId: scheduleAvailabilityId,
    startTimestamp,
    endTimestamp,
    proxyModeForPersonId,
  });
  push(`${SCHEDULING_ROUTES.TIME_OFF_REQUEST}?${query}`, { timeOffRequest });
};
