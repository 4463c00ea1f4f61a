import { useRef, useState } from "react";
import { usePromisePortal } from "../portal/PromisePortal";
import { type MediaSource, pickMedia } from "./pickMedia";
import { removePhotos } from "./removePhotos";

/**
 * The photo or film of a form, as its mutation takes it. "adding" while it is made ready, which can take seconds: "Save"
 * is disabled until then.
 */
export type FormMedia<Files> = Files | "adding" | null;

/** For the save. It fails rather than leave out what is still being made ready: "Try again" can be pressed too early. */
export const getReadyMedia = <Files>(media: FormMedia<Files>): Files | null => {
  if (media === "adding") throw new Error("The photo is still being made ready");
  return media;
};

/** What becomes of a chosen photo or film. */
export interface MediaKind<Files> {
  readonly prepare: (path: string) => Promise<Files>;
  readonly getPaths: (files: Files) => readonly string[];
}

interface MediaActions {
  /** In place of the one that is there. */
  readonly add: (source: MediaSource) => Promise<void>;
  readonly remove: () => void;
}

export interface FormMediaControls<Files> extends MediaActions {
  readonly media: FormMedia<Files>;
}

interface MediaState<Files> {
  readonly get: () => FormMedia<Files>;
  readonly set: (media: FormMedia<Files>) => void;
}

/** For what somebody has begun that outlasts its screen, and keeps its photo itself. */
export const useMediaOf = <Files>(
  { get, set }: MediaState<Files>,
  { prepare, getPaths }: MediaKind<Files>,
): MediaActions => {
  const { showPortalAsync } = usePromisePortal();
  const removeFiles = (files: FormMedia<Files>) => {
    if (files !== null && files !== "adding") void removePhotos(getPaths(files));
  };
  return {
    add: async (source) => {
      const former = get();
      const added = await pickMedia(showPortalAsync, source, (path) => {
        set("adding");
        return prepare(path);
      });
      if (get() === "adding") set(added ?? former);
      // Whoever has dropped the form meanwhile wants neither.
      for (const files of [former, added]) if (files !== get()) removeFiles(files);
    },
    remove: () => {
      removeFiles(get());
      set(null);
    },
  };
};

/** The photo or film of a form, which has its files until a save takes them: a form that is dropped calls `remove`. */
export const useFormMedia = <Files>(kind: MediaKind<Files>): FormMediaControls<Files> => {
  const [media, setMedia] = useState<FormMedia<Files>>(null);
  const latest = useRef(media);
  const set = (next: FormMedia<Files>) => {
    latest.current = next;
    setMedia(next);
  };
  return { media, ...useMediaOf({ get: () => latest.current, set }, kind) };
};
