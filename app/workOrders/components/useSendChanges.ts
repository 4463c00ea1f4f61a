import { useEffect } from "react";
import { useDispatch } from "react-redux";
import { syncUp } from "../../state/syncInfo";

/** For work orders as the server has them: it may not have heard yet of one that was made or closed here a moment ago. */
export const useSendChanges = (): void => {
  const dispatch = useDispatch();
  useEffect(() => void dispatch(syncUp()), [dispatch]);
};
