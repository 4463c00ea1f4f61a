import { useEffect, useState } from "react";
import { useDispatch, useSelector } from "react-redux";
import { Button, EmptyState } from "../../components";
import { t } from "../../core/translator";
import { appState } from "../../platform/appState";
import { selectStartupError, startup } from "../../state/startup";

/** Shown when another tab uses this device's data, which only one can do. Coming back to this tab tries again. */
export const OpenElsewhere = () => {
  const dispatch = useDispatch();
  const error = useSelector(selectStartupError);
  /** The error that was there when somebody tried again. A failed attempt replaces it by its own. */
  const [triedAfter, setTriedAfter] = useState<unknown>(null);
  useEffect(() => appState.subscribe((state) => state === "active" && void dispatch(startup())), [dispatch]);
  return (
    <EmptyState
      icon="open-in-new"
      header={t("Kevra is open in another tab")}
      caption={t("It can only run in one tab at a time. Go on there, or close that tab and use Kevra here.")}
    >
      <Button
        size="large"
        loading={triedAfter === error}
        onPress={() => {
          setTriedAfter(error);
          dispatch(startup());
        }}
      >
        {t("Use Kevra here")}
      </Button>
    </EmptyState>
  );
};
