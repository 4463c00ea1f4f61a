import { useEffect, useState } from "react";
import { EmptyState } from "../../components/EmptyState";
import { t } from "../../core/translator";
import { clock } from "../../platform/clock";

/** Milliseconds before the notice shows: a scale that is connected sends a reading sooner. */
const PATIENCE = 1000;

export const NoWeightScaleConnected = () => {
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    const timer = clock.setTimeout(() => setIsShown(true), PATIENCE);
    return () => clock.clearTimeout(timer);
  }, []);
  return isShown && <EmptyState mobile icon="scale-off" header={t("Scale not connected.")} />;
};
