import { clock } from "../../platform/clock";

interface ReadTask {
  readonly attempt: () => Promise<void>;
  running: boolean;
}

/**
 * Orders the local operations. Reads run side by side and optimistically, writes start at once. While a write
 * runs no new read starts, and what a read found beside a write is thrown away and read again.
 *
 * Every read and every start or end of a write takes a number. A read holds when its number is above the last
 * write's.
 */
export class ReaderWriter {
  private nextNumber = 1;
  private lastWrite = this.takeNumber();
  private writes = 0;
  private readonly reads = new Set<ReadTask>();

  private takeNumber(): number {
    return this.nextNumber++;
  }

  /** A read that fails is not run again. */
  enqueueReadOp<Result>(read: () => Promise<Result>): Promise<Result> {
    return new Promise((resolve, reject) => {
      const attempt = async () => {
        const number = this.takeNumber();
        task.running = true;
        try {
          const result = await read();
          if (number < this.lastWrite) {
            task.running = false;
            this.scheduleReads();
            return;
          }
          resolve(result);
        } catch (error) {
          reject(error);
        }
        this.reads.delete(task);
      };
      const task: ReadTask = { attempt, running: false };
      this.reads.add(task);
      if (this.writes === 0) void attempt();
    });
  }

  async enqueueWriteOp<Result>(write: () => Promise<Result>): Promise<Result> {
    this.lastWrite = this.takeNumber();
    this.writes += 1;
    try {
      return await write();
    } finally {
      this.lastWrite = this.takeNumber();
      this.writes -= 1;
      if (this.writes === 0) this.scheduleReads();
    }
  }

  private scheduleReads(): void {
    clock.setTimeout(() => {
      if (this.writes > 0) return;
      for (const task of this.reads) if (!task.running) void task.attempt();
    }, 0);
  }
}

/** All operations on the location's database. */
export const readerWriter = new ReaderWriter();
