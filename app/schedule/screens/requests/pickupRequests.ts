import type { BadgeDefaultTypes } from "../../../components/SchedulingBadge";
import { ScheduleEventRequestStatusType as Status } from "../../enums";

// Who wants to take a shift over.

interface Identified {
  readonly id: string;
}

interface PickupRequest extends Identified {
  readonly status?: string | null;
  /** Who has given the shift away. Nobody has an open one. */
  readonly originalShiftOwner?: Identified | null;
  readonly requestedShiftOwner?: Identified | null;
  readonly laborCostChange?: number | null;
  readonly createTimestamp?: number | null;
}

interface Source<Request> {
  readonly pickupRequests: readonly Request[] | null | undefined;
  /** Who had the shift when the manager opened it. */
  readonly personId: string | undefined;
  /** The request that they came for, if any. */
  readonly scheduleShiftTradeId: string | null;
}

/** Those of one release: a shift can be given away, taken and given away again. */
export const groupPickupRequestsByStatus = <Request extends PickupRequest>({
  pickupRequests,
  personId,
  scheduleShiftTradeId,
}: Source<Request>) => {
  const requests = pickupRequests ?? [];
  const selectedRequest = requests.find(({ id }) => id === scheduleShiftTradeId);
  const ownerId = selectedRequest ? selectedRequest.originalShiftOwner?.id : personId;
  const released = requests.filter(({ originalShiftOwner }) => originalShiftOwner?.id === ownerId);
  const having = (status: Status) => released.filter((request) => request.status === status);
  return {
    selectedRequest,
    pendingPickupRequests: having(Status.PENDING_APPROVAL),
    approvedPickupRequests: having(Status.APPROVED),
    deniedPickupRequests: having(Status.DENIED),
  };
};

/** What is left for a manager after a denial. Their own request is for another one. */
export const getNewPendingRequestList = <Request extends PickupRequest>(
  pending: readonly Request[],
  denied: readonly Identified[],
  ownPersonId: string | undefined,
): readonly Request[] =>
  pending.filter(
    ({ id, requestedShiftOwner }) =>
      requestedShiftOwner?.id !== ownPersonId && !denied.some((request) => request.id === id),
  );

type BadgeType = keyof typeof BadgeDefaultTypes;
interface BadgeHolder {
  readonly type: BadgeType;
  /** Of the request. */
  readonly id: string | undefined;
}

type Badges = Readonly<Record<"firstPerson" | "lowestCost", BadgeHolder>>;

const findLeast = (
  requests: readonly PickupRequest[],
  key: "laborCostChange" | "createTimestamp",
): string | undefined => requests.toSorted((one, other) => Number(one[key]) - Number(other[key])).at(0)?.id;

/** What speaks for whom. Who lacks a figure can't be compared. */
export const determineWhoToAssignBadge = (requests: readonly PickupRequest[]): Badges => {
  const comparable = requests.filter(
    ({ laborCostChange, createTimestamp }) => laborCostChange != null && createTimestamp != null,
  );
  return {
    lowestCost: { type: "LOWEST_COST", id: findLeast(comparable, "laborCostChange") },
    firstPerson: { type: "FIRST_PERSON", id: findLeast(comparable, "createTimestamp") },
  };
};

export const getCorrectBadgeForCard = (
  requestId: string,
  { firstPerson, lowestCost }: Badges,
): readonly BadgeType[] =>
  [firstPerson, lowestCost].flatMap(({ type, id }) => (id === requestId ? type : []));

/** What has become of a shift that is no longer given away: who got it, or else who asked last. */
export const findOutcome = <Request extends PickupRequest>(
  requests: readonly Request[],
): Request | undefined => {
  const latestFirst = requests.toSorted(
    (one, other) => (other.createTimestamp ?? 0) - (one.createTimestamp ?? 0),
  );
  return latestFirst.find(({ status }) => status === Status.APPROVED) ?? latestFirst[0];
};
