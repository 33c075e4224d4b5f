/*
 * Shows one fixed line of text, without inputs or state.
 */
import { Component } from '@angular/core';

@Component({ selector: 'app-user-telemed-avis', template: '<p>user-telemed-avis works!</p>' })
export class UserTelemedAvisComponent {}
