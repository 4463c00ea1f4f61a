import { Suspense } from "react";
import { Loader } from "../../components";
import { useDimensions } from "../../components/theme";
import { t } from "../../core/translator";
import { ItemAuditQueryWrapper } from "../../lists/components/itemAudits/ItemAuditQuery";
import { ReviewedList } from "../../lists/components/ReviewedList";
import { useParams } from "../../router";
import { ReportPage } from "../components/ReportPage";

/** One of the lists that a report has counted. */
export const ReportedList = () => {
  const { listInstanceId = "" } = useParams<"listInstanceId">();
  const { isMobile } = useDimensions();
  const list = (
    <Suspense fallback={<Loader delay={300} />}>
      <ReviewedList key={listInstanceId} listInstanceId={listInstanceId} />
    </Suspense>
  );
  // On a phone a list has a way back of its own.
  return isMobile ? list : <ReportPage title={t("Reports")}>{list}</ReportPage>;
};

/** Every answer that an item of it has had. */
export const ReportedItemAudits = ItemAuditQueryWrapper;
