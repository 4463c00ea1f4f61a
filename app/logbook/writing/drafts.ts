import { useSyncExternalStore } from "react";
import { removePhotos } from "../../components/photo/removePhotos";
import type { FormMedia } from "../../components/photo/useFormMedia";
import { mayDiscard } from "../../components/useUnsaved";
import { t } from "../../core/translator";
import { newId } from "../../core/uuid";
import { createListeners } from "../../platform/listeners";
import { createUnsaved } from "../../router";

/** Paths of a photo or film on the device, in the form of the mutations' input. */
export interface NoteMedia {
  readonly attachmentPath: string;
  readonly thumbnailPath: string | null;
  readonly fileExtension: string;
}

/** A text that somebody has begun, with its photo or film. */
export interface Draft {
  /** Tells it from another with the same words. It keeps this until it is posted. */
  readonly id: string;
  /** The text as it is stored, with ids for mentions. */
  readonly body: string;
  readonly media: FormMedia<NoteMedia>;
}

const NOTHING: Draft = { id: "", body: "", media: null };

// Kept outside of the screens, so that people find their drafts again after a sign-out.
const drafts = new Map<string, Draft>();
const changes = createListeners<void>();

/** A restart would forget them, also those whose person is signed out. */
const unsaved = createUnsaved();
let release: (() => void) | undefined;
changes.add(() => {
  if ([...drafts.values()].some(isBegun)) release ??= unsaved.hold(mayForget, true);
  else {
    release?.();
    release = undefined;
  }
});
const mayForget = (isOver: AbortSignal) => mayDiscard(isOver, { cancelText: t("Cancel") });

export const getDraft = (key: string): Draft => drafts.get(key) ?? NOTHING;

const isBegun = ({ body, media }: Draft): boolean => body.trim() !== "" || media !== null;

/** The draft, and whether there is anything in it. */
export const useDraft = (key: string): Draft & { readonly isBegun: boolean } => {
  const draft = useSyncExternalStore(changes.add, () => getDraft(key));
  return { ...draft, isBegun: isBegun(draft) };
};

/** Each person has a draft of their own for each note. */
export const getCommentKey = (noteId: string, personId: string): string => `${noteId} ${personId}`;

/** The key of the first draft that isn't empty. */
export const useBegunDraft = (keys: readonly string[]): string | undefined =>
  useSyncExternalStore(changes.add, () => keys.find((key) => isBegun(getDraft(key))));

export const changeDraft = (key: string, changed: Partial<Draft>): void => {
  const draft = getDraft(key);
  drafts.set(key, { ...draft, id: draft.id || newId(), ...changed });
  changes.tell();
};

/** Gives the draft and clears it. Its files belong to the caller then. */
export const takeDraft = (key: string): Draft => {
  const draft = getDraft(key);
  drafts.delete(key);
  changes.tell();
  // A flag alone has no draft.
  return { ...draft, id: draft.id || newId() };
};

/** Restores a draft after a failure. False when a new one was begun meanwhile, which is kept. */
export const giveDraftBack = (key: string, draft: Draft): boolean => {
  // Of a flag alone nothing is lost.
  if (!isBegun(draft)) return true;
  if (isBegun(getDraft(key))) return false;
  changeDraft(key, draft);
  return true;
};

export const getMediaPaths = ({ attachmentPath, thumbnailPath }: NoteMedia): readonly string[] =>
  thumbnailPath ? [attachmentPath, thumbnailPath] : [attachmentPath];

/** Clears a draft and deletes its files. */
export const dropDraft = (key: string): void => {
  const { media } = takeDraft(key);
  if (media && media !== "adding") void removePhotos(getMediaPaths(media));
};
