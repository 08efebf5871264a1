/** What an entry of the browser's history says of the page that it stands for. */
export interface PageHistoryState {
  pageId: string;
  /** When the move to the page was made; of two entries the later one has the greater stamp. */
  timeStamp: number;
  /** The page's own record, handed back to it when the user returns. */
  historyData: Record<string, unknown>;
  /** The container has another one by now if the application was loaded again, or its user changed. */
  run: number;
}
