import { ConfirmModal, type Question } from "./ConfirmModal";
import { PromisePortal } from "./portal/PromisePortal";

/**
 * Asks before something that cannot be taken back. False when somebody closes the question, is signed out, or need not
 * answer any more.
 */
export const confirm = async (question: Question, isOver?: AbortSignal): Promise<boolean> =>
  !(await PromisePortal.showPortalAsync(ConfirmModal, { ...question, isOver })).cancelled;
