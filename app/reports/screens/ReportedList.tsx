import { Suspense } from "react";
import { Loader } from "../../components";
import { useDimensions } from "../../components/theme";
import { t } from "../../core/translator";
import { ItemAuditQueryWrapper } from "../../lists/components/itemAudits/ItemAuditQuery";
import { ReviewedList } from "../../lists/components/ReviewedList";
import { useParams } from "../../router";
import { ReportPage } from "../components/ReportPage";

/** Shows one of the lists that a report has counted. */
export const ReportedList = () => {
  const { listInstanceId = "" } = useParams<"listInstanceId">();
  const { isMobile } = useDimensions();
  const list = (
    <Suspense fallback={<Loader delay={300} />}>
      <ReviewedList key={listInstanceId} listInstanceId={listInstanceId} />
    </Suspense>
  );
  // On phones `ReviewedList` has a "Back" button of its own.
  return isMobile ? list : <ReportPage title={t("Reports")}>{list}</ReportPage>;
};

/** Shows all answers that an item of such a list has had. */
export const ReportedItemAudits = ItemAuditQueryWrapper;
