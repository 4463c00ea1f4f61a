/*
 * Reads a list's id from the route and passes it to the wrapper that shows the list, for use or in
 * review mode.
 */
import { useParams } from "../../../router";
import {
  ListDisplayQueryWrapper,
  ReviewModeListDisplayQueryWrapper,
} from "../checklist/ListDisplayQueryWrapper";

export { ItemAuditQueryWrapper } from "../../components/itemAudits/ItemAuditQuery";
export { ReviewCompletionReport } from "../history/ReviewCompletionReport";

export const OpenList = () => {
  const { id = "" } = useParams<"id">();
  // Another id is another key, so React mounts the screen anew and keeps no state of the previous
  // list.
  return <ListDisplayQueryWrapper key={id} listInstanceId={id} />;
};

export const ReviewedList = () => {
  const { id = "" } = useParams<"id">();
  return <ReviewModeListDisplayQueryWrapper key={id} listInstanceId={id} />;
};
