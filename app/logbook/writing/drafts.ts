import { useSyncExternalStore } from "react";
import { removePhotos } from "../../components/photo/removePhotos";
import type { FormMedia } from "../../components/photo/useFormMedia";
import { createListeners } from "../../platform/listeners";

/** A photo or film that lies on the device, as the mutations take it. */
export interface NoteMedia {
  readonly attachmentPath: string;
  readonly thumbnailPath: string | null;
  readonly fileExtension: string;
}

/** What somebody has begun to write. */
export interface Draft {
  /** Mentions are in their stored form. */
  readonly body: string;
  readonly media: FormMedia<NoteMedia>;
}

const NOTHING: Draft = { body: "", media: null };

// Outside of the screens: whoever is signed out by time finds theirs again.
const drafts = new Map<string, Draft>();
const changes = createListeners<void>();

export const getDraft = (key: string): Draft => drafts.get(key) ?? NOTHING;

const isBegun = ({ body, media }: Draft): boolean => body.trim() !== "" || media !== null;

/** With whether there is anything in it. */
export const useDraft = (key: string): Draft & { readonly isBegun: boolean } => {
  const draft = useSyncExternalStore(changes.add, () => getDraft(key));
  return { ...draft, isBegun: isBegun(draft) };
};

/** Of a comment, which each person has for themselves. */
export const getCommentKey = (noteId: string, personId: string): string => `${noteId} ${personId}`;

/** The first of these drafts in which there is anything. */
export const useBegunDraft = (keys: readonly string[]): string | undefined =>
  useSyncExternalStore(changes.add, () => keys.find((key) => isBegun(getDraft(key))));

export const changeDraft = (key: string, changed: Partial<Draft>): void => {
  drafts.set(key, { ...getDraft(key), ...changed });
  changes.tell();
};

/** Empties it for whoever saves it, who has its files from then on. */
export const takeDraft = (key: string): Draft => {
  const draft = getDraft(key);
  drafts.delete(key);
  changes.tell();
  return draft;
};

/** After a failure. False when something new was begun meanwhile, which stays. */
export const giveDraftBack = (key: string, draft: Draft): boolean => {
  if (isBegun(getDraft(key))) return false;
  changeDraft(key, draft);
  return true;
};

export const getMediaPaths = ({ attachmentPath, thumbnailPath }: NoteMedia): readonly string[] =>
  thumbnailPath ? [attachmentPath, thumbnailPath] : [attachmentPath];

/** Nobody wants it any more. */
export const dropDraft = (key: string): void => {
  const { media } = takeDraft(key);
  if (media && media !== "adding") void removePhotos(getMediaPaths(media));
};
