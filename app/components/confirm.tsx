import { ConfirmModal, type Question } from "./ConfirmModal";
import { PromisePortal } from "./portal/PromisePortal";

/** Asks before something that cannot be taken back. False when somebody closes the question, or is signed out. */
export const confirm = async (question: Question): Promise<boolean> =>
  !(await PromisePortal.showPortalAsync(ConfirmModal, question)).cancelled;
