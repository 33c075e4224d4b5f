/*
 * Serves a doctor's payouts: he reads his balance, asks for a transfer, gets its statement by
 * e-mail and uploads the signed copy. Listing, requesting and mailing share `transferRecord` for
 * the shape of a payout, while mailing and uploading first go through `ownPayout`, which ties the
 * payout to the doctor of the call.
 */
import { dayTimeSeconds } from '../world/dates.ts';
import type { Payout } from '../world/entities.ts';
import { fileUrls, storeFile } from '../world/files.ts';
import { balance, RATE, requestPayout } from '../world/payouts.ts';
import type { World } from '../world/world.ts';
import { byAction, type Call } from './call.ts';

function transferRecord(world: World, payout: Payout) {
  // A document not yet there, or whose stored file is gone, becomes an empty text, so these three
  // fields are strings in every reply. `transfer_datetime` differs: it stays null until the payout
  // is paid.
  const address = (file: number | null): string => (file === null ? '' : (fileUrls(world, [file])[0] ?? ''));
  return {
    id_virement: String(payout.id),
    amount: payout.amount,
    status: payout.status,
    date_time: dayTimeSeconds(payout.asked),
    upload: address(payout.signedCopy),
    pdf: address(payout.statement),
    rs: address(payout.certificate),
    transfer_fees: payout.fee,
    amount_rs: payout.withheld,
    reason: payout.reason,
    transfer_datetime: payout.paid && dayTimeSeconds(payout.paid),
  };
}

function ownPayout(call: Call): Payout {
  const doctor = call.doctor('id');
  return call.owned(call.world.payouts.get(call.form.text('id_virement')), (one) => one.doctor === doctor.id);
}

/** A doctor's wallet: what he may ask for, and his payouts. */
export const virement = byAction({
  listtransfer: (call) => {
    const doctor = call.doctor('id');
    const paidOnly = call.form.flag('is_done');
    return call.world.payouts
      .where((one) => one.doctor === doctor.id && (!paidOnly || one.status === 'DONE'))
      .sort((one, other) => other.asked.getTime() - one.asked.getTime())
      .map((one) => transferRecord(call.world, one));
  },
  sold: (call) => [{ sold: balance(call.world, call.doctor('id')), rs: RATE }],
  requesttransfer: (call) => {
    // A missing amount is passed on as 0; `requestPayout` decides, and an empty result becomes
    // "refused".
    const payout = requestPayout(call.world, call.doctor('id'), call.form.number('amount') ?? 0);
    return payout ? [transferRecord(call.world, payout)] : { response: 'refused' };
  },
  /** The signed statement; a refused payout is looked at again. */
  uploadtransfer: (call) => {
    const payout = ownPayout(call);
    const file = call.form.upload('upload');
    // Once a payout is PROGRESS or DONE its signed copy can no longer be replaced.
    if (!file || !['PENDING', 'FAIL'].includes(payout.status)) return { error: 'refused' };
    payout.signedCopy = storeFile(call.world, 'virements', file.extension, file.bytes, call.login().id).id;
    // A FAIL payout returns to PENDING and loses its old reason, which would otherwise still show
    // in the list; for a PENDING one the status stays as it was.
    Object.assign(payout, { status: 'PENDING', reason: null });
    return { response: 'success' };
  },
  sendByMail: (call) => {
    const { world } = call;
    const { pdf } = transferRecord(world, ownPayout(call));
    const login = world.logins.at(call.doctor().login);
    if (!login.email) return { error: 'No e-mail address' };
    world.sendEmail(login.email, 'Votre note de débours', `Imprimez, signez et renvoyez ce document : ${pdf}`, login.id);
    return { response: 'success' };
  },
});
