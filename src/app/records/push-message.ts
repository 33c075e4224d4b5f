/** A push as it reached the phone; `tapped` when the person opened it from the notices. */
export interface PushMessage {
  data: Record<string, string>;
  title?: string;
  body?: string;
  tapped: boolean;
}
