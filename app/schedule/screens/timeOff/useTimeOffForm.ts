/*
 * Holds what a person enters in a time off request and creates, changes or withdraws the request
 * on the server. Entries are kept apart from the request, and the values on screen are worked out
 * on each render from the entry or else from the request. Submitting checks the form, remembers
 * what was on screen, asks about an approval that would end, and then saves. If the server refuses
 * some locations, the failure handler can offer the others and save again. Several refs carry
 * values across these waits, since state read by a running call may be older.
 */
import { useRef, useState } from "react";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { usePromisePortal } from "../../../components";
import { confirm } from "../../../components/confirm";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { getContextInfo } from "../../../core/context";
import { t } from "../../../core/translator";
import { type Commit, useSave } from "../../../graphql/client";
import { explainFailure, isOutdated, orNoAnswer } from "../../../graphql/client/explainFailure";
import { selectRelayLocationId } from "../../../state/auth/deviceAuth";
import { MultiLocationErrorDrawer } from "../../components/MultiLocationErrorDrawer";
import { ScheduleAvailabilityType, ScheduleEventRequestStatusType } from "../../enums";
import { areTimestampsAllDay } from "../../model/dates";
import { getSeenTimes } from "../../model/seenTimes";
import { useProxyPersonId } from "../../proxyMode";
import { useAnimatedRouter } from "../../router";
import { getUndecidedLocationIds } from "../../timeOff/approval";
import {
  formatMultiLocationStatuses,
  getChosenPlaces,
  removeErrorMap,
  getSchedulingLocations,
} from "../../timeOff/locations";
import type { TimeOffRequest } from "../../timeOff/requests";
import { useMultiLocationScheduling } from "../../useMultiLocationScheduling";
import { useSchedulingReview } from "../../useSchedulingReview";
import { validateReason } from "../../validateReason";
import type { TimeOffRequestView_CancelScheduleAvailabilityRequestMutation } from "./__generated__/TimeOffRequestView_CancelScheduleAvailabilityRequestMutation.graphql";
import type { TimeOffRequestView_createScheduleAvailability_Mutation } from "./__generated__/TimeOffRequestView_createScheduleAvailability_Mutation.graphql";
import type { TimeOffRequestView_updateScheduleAvailability_Mutation } from "./__generated__/TimeOffRequestView_updateScheduleAvailability_Mutation.graphql";
import type { TimeFrame } from "./RequestTimeframeInputSection";

const createScheduleAvailabilityMutation = graphql`
  mutation TimeOffRequestView_createScheduleAvailability_Mutation($input: CreateScheduleAvailabilityInput!) {
    createScheduleAvailability(input: $input) {
      scheduleAvailability {
        ...timeOffFields_request @relay(mask: false)
      }
    }
  }
`;
const updateScheduleAvailabilityMutation = graphql`
  mutation TimeOffRequestView_updateScheduleAvailability_Mutation($input: UpdateScheduleAvailabilityInput!) {
    updateScheduleAvailability(input: $input) {
      scheduleAvailability {
        ...timeOffFields_request @relay(mask: false)
      }
    }
  }
`;
const deleteTimeOffRequestMutation = graphql`
  mutation TimeOffRequestView_CancelScheduleAvailabilityRequestMutation(
    $input: CancelScheduleAvailabilityRequestInput!
  ) {
    cancelScheduleAvailabilityRequest(input: $input) {
      deletedId
      clientMutationId
    }
  }
`;

/** What somebody does with the request. */
export type TimeOffMode = "create" | "show" | "edit" | "delete";

/**
 * Kept from one attempt, to judge its failure by the person and places it was made for and not by
 * those of the moment.
 */
interface Submitted {
  readonly personId: string | null;
  readonly locationIds: readonly string[];
}

/** Tells the server which state of the request somebody has on screen. */
const getSeen = (request: TimeOffRequest) => ({
  seenTimes: getSeenTimes(request),
  seenLocationIds: request.locations.map(({ id }) => id),
});

/** What people have entered in a request for time off, and its sending. */
export const useTimeOffForm = (request: TimeOffRequest | undefined, mode: TimeOffMode) => {
  const { showPortalAsync } = usePromisePortal();
  const { goBackLeft } = useAnimatedRouter();
  const requestReview = useSchedulingReview();
  const proxyModeForPersonId = useProxyPersonId();
  const currentLocationId = useSelector(selectRelayLocationId);
  const { userSchedulingLocations, loadingMultiLocation } = useMultiLocationScheduling(proxyModeForPersonId);

  /** The start or end that somebody has entered. The other one follows the request, which may change meanwhile. */
  const [entered, setEntered] = useState<Partial<TimeFrame>>({});
  // Null means untouched and falls back to the request's reason. An emptied field is an empty
  // string, which the ?? below keeps.
  const [typedReason, setTypedReason] = useState<string | null>(null);
  const [hasTried, setHasTried] = useState(false);
  // Null means that nobody has chosen, which leaves the default to the mode; an empty list is a
  // choice of its own.
  const [chosen, setChosen] = useState<readonly string[] | null>(null);

  const offered = getSchedulingLocations({
    isDeleteMode: mode === "delete",
    isEditMode: mode === "edit",
    locations: request?.locations,
    userSchedulingLocations,
  });
  const offeredIds = offered.map(({ id }) => id);
  // A changed request stays at its locations unless the person chooses others.
  const firstChoice = mode === "edit" && request ? request.locations.map(({ id }) => id) : offeredIds;
  // Choices that are no longer offered drop out. With harbor, mill and quay on offer, a new
  // request starts with all three and an edited one for harbor with harbor alone.
  const locationIds = (chosen ?? firstChoice).filter((id) => offeredIds.includes(id));
  // The defaults apply to undefined only, so an entry of null stays null and counts as missing
  // days.
  const { start = request?.startTimestamp ?? null, end = request?.endTimestamp ?? null } = entered;
  // Stores just the side that differs from the screen. If a request from 9 to 13 gets a new end of
  // 13:15, start stays out of entered and still follows the request.
  const setFrame = (frame: TimeFrame) =>
    setEntered({
      ...entered,
      ...(frame.start !== start && { start: frame.start }),
      ...(frame.end !== end && { end: frame.end }),
    });
  const reason = typedReason ?? request?.submitterReason ?? "";
  const missing = { days: start === null || end === null || start >= end, reason: validateReason(reason) };

  /** Locations that the person has chosen after the server had refused others. */
  const possibleIds = useRef<readonly string[] | null>(null);
  // A new choice by hand replaces the one from the refusal drawer. This clears the ref, so
  // offerOthers has to fill it after calling this, not before.
  const choose = (ids: readonly string[] | null) => {
    possibleIds.current = null;
    setChosen(ids);
  };
  // Reads the ref first, because offerOthers saves before the next render could bring its choice
  // in through locationIds.
  const getPlaces = () =>
    possibleIds.current
      ? { allLocations: false, locationIds: possibleIds.current }
      : getChosenPlaces(offered, locationIds, currentLocationId);
  const close = (text: string) => {
    SnackbarManager.show(text);
    goBackLeft();
  };

  /** What was on screen when the person pressed the button. Another device may change it while a question covers it. */
  const shown = useRef({});
  /** Who has sent the request, and for which locations. */
  const submitted = useRef<Submitted>({ personId: null, locationIds: [] });
  const submission = useSave(
    async (commit) => {
      // The form is checked in submit already; this tells the types so and stops any other call
      // without both times.
      if (start === null || end === null) return;
      const places = getPlaces();
      // Noted before the sending, since another person may sign in before the answer comes.
      submitted.current = { personId: getContextInfo().personId, locationIds: places.locationIds };
      const fields = {
        ...places,
        allDay: areTimestampsAllDay(start, end),
        startTimestamp: start,
        endTimestamp: end,
        reason,
        type: ScheduleAvailabilityType.Timeoff,
        ...(proxyModeForPersonId && { personId: proxyModeForPersonId, isApproved: true }),
      };
      // An update says what the person saw when pressing the button, while a new request has
      // nothing to compare. Closing and the review come after the await, so a failed commit
      // reaches neither.
      if (request) {
        await commit<TimeOffRequestView_updateScheduleAvailability_Mutation>({
          mutation: updateScheduleAvailabilityMutation,
          variables: { ...fields, id: request.scheduleAvailabilityId },
          seen: shown.current,
          online: true,
        });
        close(t("Time off request updated successfully."));
      } else {
        await commit<TimeOffRequestView_createScheduleAvailability_Mutation>({
          mutation: createScheduleAvailabilityMutation,
          variables: fields,
          online: true,
        });
        close(t("Time off request submitted successfully."));
      }
      void requestReview();
    },
    {
      event: "TIME_OFF_NOT_SUBMITTED",
      text(error) {
        const { personId, locationIds: asked } = submitted.current;
        // Statuses are made for the locations in this attempt alone. If harbor is refused out of
        // harbor and mill, the drawer can offer mill; an error that yields no statuses is told as
        // text instead.
        const locationStatuses = formatMultiLocationStatuses(
          error.message,
          offered.filter(({ id }) => asked.includes(id)),
        );
        // A retry would be in the name of whoever has signed in meanwhile, so the other locations are offered to the
        // same person only.
        const isStillThere = getContextInfo().personId === personId;
        if (locationStatuses.length === 0 || !isStillThere) {
          const { cause } = error;
          // The message loses its error map before people read it, and the cause goes along for
          // explainFailure.
          const readable = new Error(removeErrorMap(error.message), { cause });
          return explainFailure(t("Unable to submit time off."))(readable);
        }
        // Not awaited, because the handler has to return now while the drawer stays open. Null
        // leaves the telling to the drawer.
        void offerOthers(locationStatuses);
        return null;
      },
    },
  );
  // Closing the drawer without a choice sends nothing. A choice is saved at once and stays in the
  // ref, so a later retry asks for the same places. Another refusal comes through the same handler
  // again.
  const offerOthers = async (locationStatuses: ReturnType<typeof formatMultiLocationStatuses>) => {
    const { data } = await showPortalAsync(MultiLocationErrorDrawer, { locationStatuses });
    if (!data || data.length === 0) return;
    choose(data);
    possibleIds.current = data;
    await submission.save();
  };

  const withdrawal = useSave(
    async (commit: Commit) => {
      // There is nothing to withdraw in a new form. For an existing request getPlaces names the
      // locations chosen in delete mode.
      if (!request) return;
      await commit<TimeOffRequestView_CancelScheduleAvailabilityRequestMutation>({
        mutation: deleteTimeOffRequestMutation,
        variables: { ...getPlaces(), id: request.scheduleAvailabilityId },
        seen: getSeen(request),
        online: true,
      });
      close(t("Time off request deleted successfully."));
    },
    {
      event: "TIME_OFF_NOT_DELETED",
      text: orNoAnswer((error) => {
        // Only an outdated request is explained. With other refusals the person reads the general
        // sentence and not the server's text.
        const unable = t("Unable to delete time off.");
        return isOutdated(error) ? explainFailure(unable)(error) : unable;
      }),
      // The form closes also when this fails, and the failure is told on the page below.
      isTap: true,
    },
  );

  /** An approval ends with a change that needs a new decision, unless a manager makes it for somebody. */
  const endsApproval = (): boolean => {
    // In proxy mode the request is sent as approved, so there is no approval to lose.
    const isApproved = request?.status === ScheduleEventRequestStatusType.APPROVED && !proxyModeForPersonId;
    if (!isApproved || start === null || end === null) return false;
    // Compares the request as it is with its new times and places. The reason isn't part of the
    // change, so correcting it alone asks nothing.
    const known = { ...request, locationIds: request.locations.map(({ id }) => id) };
    const changed = { ...request, startTimestamp: start, endTimestamp: end, ...getPlaces() };
    return getUndecidedLocationIds(known, changed).length > 0;
  };
  // Marks the form as tried before the check, because the gaps are shown only from then on. A
  // refused question leaves all entries as they are.
  const submit = async () => {
    setHasTried(true);
    if (missing.days || missing.reason !== "") return;
    // Taken before the question opens. Were it read afterwards, a change from another device would
    // count as seen although the question had covered it.
    shown.current = request
      ? { ...getSeen(request), approvedTimestamp: request.approvedTimestamp ?? null }
      : {};
    const isMeant =
      !endsApproval() ||
      (await confirm({
        title: t("Change approved time off?"),
        text: t("The approval ends with this change. A manager decides again, and may say no."),
        confirmText: t("Save changes"),
      }));
    if (isMeant) await submission.save();
  };
  return {
    frame: { start, end },
    setFrame,
    reason,
    setReason: setTypedReason,
    /** What the form still lacks, from top to bottom, once somebody has tried to send it. */
    missing: hasTried ? missing : null,
    offered,
    locationIds,
    setLocationIds: choose,
    isChanged: Object.keys(entered).length > 0 || typedReason !== null || chosen !== null,
    /** The form waits for the locations too, since it can't be sent without them. */
    isSubmitting: submission.isSaving || withdrawal.isSaving || loadingMultiLocation,
    submit,
    // A successful withdrawal has closed the page itself, so going back here is for the failed
    // one.
    withdraw: async () => {
      if (!(await withdrawal.save())) goBackLeft();
    },
    // Clears the chosen locations and those left from a refusal, but keeps the entered times and
    // the reason.
    reset: () => choose(null),
  };
};
