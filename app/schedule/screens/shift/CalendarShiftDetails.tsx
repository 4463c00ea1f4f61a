/*
 * Loads one shift by the id in the path, converts it to the formatted shape, and shows it inside
 * the details frame. The frame and the content get the same converted shift, while `QueryState`
 * chooses between the content, a notice that the shift is gone, and an error with a retry.
 */
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { QueryState, useQuery } from "../../../graphql/client";
import { useParams } from "../../../router";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { SomethingWentWrong } from "../../components/SomethingWentWrong";
import { rawToFormattedShift } from "../../model/shifts";
import { ALLOWED_IN_SCHEDULE } from "../../model/weeks";
import type { CalendarShiftDetails_online_Query } from "./__generated__/CalendarShiftDetails_online_Query.graphql";
import { ShiftDetailsContent } from "./ShiftDetailsContent";
import { ShiftDetailsFrame } from "./ShiftDetailsFrame";

/**
 * Asks by `parentId`, and also fetches the contact fields of the person, since the shift may
 * belong to somebody else.
 */
const query = graphql`
  query CalendarShiftDetails_online_Query($parentId: ID!) {
    scheduleShift(parentId: $parentId) {
      ...shift_fields @relay(mask: false)
      person {
        ...shift_contact @relay(mask: false)
      }
    }
  }
`;

/** The screen of any shift at the location. */
const CalendarShiftDetails = () => {
  const { id = "" } = useParams<"id">();
  const personId = useSelector(selectAuthedPersonId);
  const result = useQuery<CalendarShiftDetails_online_Query>(query, { parentId: id });
  const found = result.data?.scheduleShift;
  // Stays empty while there is no record, so the conversion never runs without one. The frame
  // therefore has to cope with a missing shift, as it is rendered in every state of the query.
  const shift = found && rawToFormattedShift(found, personId, ALLOWED_IN_SCHEDULE);
  return (
    <ShiftDetailsFrame
      shift={shift}
      render={({ scrollProps }) => (
        <QueryState
          query={result}
          data={shift}
          empty={<SomethingWentWrong header={t("This shift is not there any more.")} caption="" />}
          failed={<SomethingWentWrong retry={result.retry} />}
        >
          {(shown) => <ShiftDetailsContent shift={shown} scrollProps={scrollProps} />}
        </QueryState>
      )}
    />
  );
};
export default CalendarShiftDetails;
