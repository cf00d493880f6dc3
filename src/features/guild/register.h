/*
 * Declares the entry point of the guild's registration and the parts that it calls.
 */
#pragma once

namespace vuro {

// The functions take only references, so the name is enough and core/Features.h need not be
// included.
class Features;

void registerGuild(Features& features);

// Its parts.
void registerGuildMembers(Features& features);
void registerGuildJoining(Features& features);
void registerGuildWelfare(Features& features);
void registerGuildSkills(Features& features);
void registerGuildBoss(Features& features);
void registerGuildChallenge(Features& features);
void registerGuildGauntlet(Features& features);
void registerGuildWar(Features& features);
void registerRedPackets(Features& features);

}  // namespace vuro
