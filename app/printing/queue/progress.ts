import type { PrintObject } from "./PrintObject";

/** How far a job has come, so that another try goes on from there. */
export interface Progress {
  /** When each of the labels was sent that the printer has. Milliseconds since 1970. */
  readonly sent: number[];
}

type Copies = Pick<PrintObject, "jobs" | "isCollated" | "numberToPrint">;

/** How many times a job sends one of its labels. Only in sets each copy is sent by itself. */
export const countFormats = ({ jobs, isCollated, numberToPrint }: Copies): number =>
  isCollated ? jobs.length * numberToPrint : jobs.length;

/** Whether the printer has all copies of the label at this place of the job. */
export const isSent = (job: Copies, { sent }: Progress, place: number): boolean =>
  sent.length > countFormats(job) - job.jobs.length + place;
