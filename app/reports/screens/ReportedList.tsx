import { Suspense } from "react";
import { Loader } from "../../components";
import { t } from "../../core/translator";
import { ItemAuditQueryWrapper } from "../../lists/components/itemAudits/ItemAuditQuery";
import { ReviewedList } from "../../lists/components/ReviewedList";
import { useParams } from "../../router";
import { ReportPage } from "../components/ReportPage";

/** One of the lists that a report has counted. */
export const ReportedList = () => {
  const { listInstanceId = "" } = useParams<"listInstanceId">();
  return (
    <ReportPage title={t("Reports")}>
      <Suspense fallback={<Loader delay={300} />}>
        <ReviewedList key={listInstanceId} listInstanceId={listInstanceId} />
      </Suspense>
    </ReportPage>
  );
};

/** Every answer that an item of it has had. */
export const ReportedItemAudits = ItemAuditQueryWrapper;
