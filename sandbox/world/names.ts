/*
 * Joins stored name parts into display text, given or first name in front; the titled forms of a
 * doctor's name build on the plain ones.
 */
import type { Doctor, Patient } from './entities.ts';

/** A patient's `name` is the family's. */
export const fullName = ({ givenName, name }: Pick<Patient, 'givenName' | 'name'>): string => `${givenName} ${name}`.trim();

export const nameFr = ({ first, last }: Doctor): string => `${first.fr} ${last.fr}`;
export const nameAr = ({ first, last }: Doctor): string => `${first.ar} ${last.ar}`;
export const titledFr = (doctor: Doctor): string => `${doctor.title} ${nameFr(doctor)}`;
/**
 * The title is fixed here; `doctor.title` goes into the French form only.
 */
export const titledAr = (doctor: Doctor): string => `د. ${nameAr(doctor)}`;
