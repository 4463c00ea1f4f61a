import { useDispatch } from "react-redux";
import { addToast } from "../core/toaster";

const TIME_OUT = 2000;

/** Shows the full text of a cell for a moment. */
export const useMetadataToast = () => {
  const dispatch = useDispatch();
  return (toastId: string, content: string) => () =>
    dispatch(addToast({ toastId, content, hideDismiss: true, textAlign: "center", timeOut: TIME_OUT }));
};
